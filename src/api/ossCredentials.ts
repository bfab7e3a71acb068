import { envConfig } from '@/core/config'
import { deepClone } from '@/core/clone'
import { toBase64 } from '@/core/encoding'
import { fileExtension, randomFileName } from '@/core/oss'
import { askOnce, onceASession } from '@/core/session'
import { hmacSha1 } from '@/core/signing'
import { get, post } from './define'
import type { UploadedFile } from './file'

const CREDENTIALS_MS = 720_000
const HOUR_MS = 3_600_000
const MOST_BYTES = 524_288_000

const stsToken = get<{ accessKey: string; accessSecret: string; securityToken: string }>('/attachment/stsToken', {
  fixed: { roleArn: 'PUBLIC' },
})

const NONE = { OSSAccessKeyId: '', AccessKeySecret: '', securityToken: '' }

/** What the storage service lets this user upload with, for a while. It is kept in memory only. */
export const ossCredentials = {
  ...NONE,
  /** How long a signed policy holds, in hours. */
  timeout: 87_600,
}

/** A session begins without the credentials of the last one. */
const fetched = onceASession(() => {
  Object.assign(ossCredentials, NONE)
  return { at: 0 }
})

/** A refusal leaves the credentials as they were. */
export async function fetchStsToken() {
  const known = fetched()
  const reply = await stsToken()
  if (!reply.status || !reply.data?.accessKey) return
  const { accessKey, accessSecret, securityToken } = reply.data
  Object.assign(ossCredentials, { OSSAccessKeyId: accessKey, AccessKeySecret: accessSecret, securityToken })
  known.at = Date.now()
}

/** Several uploads that begin together share one request. The phone's clock may have been set back since the last. */
export async function ensureStsCredentials() {
  if (Math.abs(Date.now() - fetched().at) > CREDENTIALS_MS) await askOnce('storage credentials', fetchStsToken)
}

export function buildUploadPolicy(maxSize: number) {
  const expiration = new Date(Date.now() + ossCredentials.timeout * HOUR_MS).toISOString()
  return toBase64(JSON.stringify({ expiration, conditions: [['content-length-range', 0, maxSize]] }))
}

export const signUploadPolicy = (policy: string) => hmacSha1(ossCredentials.AccessKeySecret, policy)

/** The fields that a form upload carries besides the object key and the file. */
export async function getUploadFormData(maxSize = MOST_BYTES) {
  await ensureStsCredentials()
  const policy = buildUploadPolicy(maxSize)
  return {
    policy,
    OSSAccessKeyId: ossCredentials.OSSAccessKeyId,
    signature: signUploadPolicy(policy),
    success_action_status: '200',
    'x-oss-security-token': ossCredentials.securityToken,
  }
}

export interface OssCopyRequest {
  sourceKey: string
  sourceBucketName?: string
  /** A new name in the same folder, unless given. */
  destinationKey?: string
  destinationBucketName?: string
}

const copyFile = post<unknown, Required<OssCopyRequest>>('/attachment/copyFile')

function besides(key: string) {
  const folder = key.slice(0, key.lastIndexOf('/') + 1)
  const extension = fileExtension(key)
  return folder + randomFileName() + (extension && `.${extension}`)
}

/** Copies a stored file and tells where the copy lies. */
export async function copyOssFile(request: OssCopyRequest): Promise<Required<OssCopyRequest>> {
  const { sourceKey, sourceBucketName, destinationKey, destinationBucketName } = request
  if (!sourceKey) throw new Error('请传入sourceKey')
  const copy = {
    sourceBucketName: sourceBucketName || envConfig.ossBucketName,
    sourceKey,
    destinationBucketName: destinationBucketName || envConfig.ossBucketName,
    destinationKey: destinationKey || besides(sourceKey),
  }
  const reply = await copyFile(copy)
  if (!reply.status) throw new Error('复制失败')
  return copy
}

/** Gives each record a file of its own, so that changing one leaves the other as it is. */
export const copyOssFiles = (files: UploadedFile[]) =>
  Promise.all(
    files.map(async (file) => {
      const { destinationKey: key } = await copyOssFile({ sourceKey: file.path })
      return { ...deepClone(file), path: key, ossKey: key, url: key }
    }),
  )
