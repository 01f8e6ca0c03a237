import { compressImage } from '@/core/images'
import { t } from '@/platform/texts'

export interface FileLimits {
  maxFiles?: number | null
  /** In bytes. */
  maxSingleFileSize?: number | null
  /** Endings in lower case; an empty list allows all. */
  allowedFileTypes?: string[]
}

export const LARGEST_FILE = 20_000_000
export const inMegabytes = (bytes: number) => bytes / 1_000_000

const endingOf = ({ name }: File) => name.toLowerCase().split('.').pop()!

/** Why a batch can't be sent; nothing when it can. A file of exactly the limit passes. */
export function refusalOf(files: File[], { maxFiles, maxSingleFileSize, allowedFileTypes = [] }: FileLimits) {
  const tooLarge = (limit: number) =>
    files.some(({ size }) => size > limit) && `${t('single_file_size_has_beed_exceeded')} (${inMegabytes(limit)}MB)`

  const refusal = tooLarge(LARGEST_FILE)
  if (refusal) return refusal
  if (typeof maxFiles === 'number' && files.length > maxFiles)
    return `${t('your_maximum_files_count_has_been_exceeded')} (${maxFiles})`
  if (allowedFileTypes.length && !files.every((file) => allowedFileTypes.includes(endingOf(file))))
    return t('file_type_not_allowed')
  return (maxSingleFileSize && tooLarge(maxSingleFileSize)) || undefined
}

/** One after another: a phone has room for one large picture. */
export async function compressImages(files: File[]) {
  const compressed: File[] = []
  for (const file of files) compressed.push(await compressImage(file))
  return compressed
}
