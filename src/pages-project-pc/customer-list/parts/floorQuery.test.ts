/*
 * Runs encoded page addresses through decodeQuery and floorQuery together, as the number of
 * decoding rounds matters only in combination.
 */
import { expect, it } from 'vitest'
import { decodeQuery } from '@/core/query'
import { floorQuery } from './floorQuery'

const ask = (address: string) => floorQuery(decodeQuery(address))

// "%25252C" takes three rounds to become the comma that splits the list: "%252C", "%2C", ",".
it('asks for what the board has counted, however often its address was encoded', () => {
  expect(ask('projectName=%25E7%25BF%25A1%25E7%25BF%25A0&region=330110&extensionStatusList=1%25252C2')).toMatchObject({
    houseProjectName: '翡翠',
    eqRegion: '330110',
    region: undefined,
    extensionStatusList: ['1', '2'],
    constructionStatus: null,
  })
  expect(ask('region=330110&decision=1&pageType=constructionDataScreen')).toMatchObject({
    houseProjectName: '',
    region: '330110',
    extensionStatusList: null,
    screenType: 1,
  })
})

// A lone "%" is no valid escape and would make plain decodeURIComponent throw.
it('takes a stray percent sign for what it is', () => {
  const query = ask('projectName=100%&extensionStatusList=%,1')
  expect([query.houseProjectName, query.extensionStatusList]).toEqual(['100%', ['%', '1']])
})
