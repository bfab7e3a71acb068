import { expect, it } from 'vitest'
import { envConfig } from '@/core/config'
import { readAddress, withToken } from './webAddress'

envConfig.ownWebHosts.push('cameras.example.com')

it.each([
  ['https://cameras.example.com/live', 'https://cameras.example.com/live?token=a%2Bb'],
  ['https://cameras.example.com/#/live?deviceId=7', 'https://cameras.example.com/#/live?deviceId=7&token=a%2Bb'],
  [`${location.origin}/tools`, `${location.origin}/tools?token=a%2Bb`],
])('hands the token to the own page %s', (address, shown) => {
  expect(withToken(address, 'a+b')).toBe(shown)
  expect(withToken(address, null)).toBe(address)
})

it.each([
  'https://example.com/?from=cameras.example.com',
  'https://cameras.example.com.evil.net/',
  'https://cameras.example.com@evil.net/',
  'https://evil.net/#@cameras.example.com',
  'https://cameras.example.com:8443/',
  'https://evil.net\\@cameras.example.com/',
])('keeps the token from %s', (address) => expect(withToken(address, 'secret')).toBe(address))

it('opens web addresses only, also encoded once more', () => {
  const address = 'https://example.com/a?next=https%3A%2F%2Fb.example.com'
  expect(readAddress(address)).toBe(address)
  expect(readAddress(encodeURIComponent(address))).toBe(address)
  for (const text of [
    'javascript:alert(1)',
    'javascript%3Aalert(1)',
    'data:text/html,hi',
    '6901234567892',
    'http://',
    '%',
  ]) {
    expect(readAddress(text)).toBe('')
  }
})
