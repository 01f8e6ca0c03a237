/*
 * Checks that a failed upload becomes a refusal with a readable message when the file no longer
 * has its former length; importing './files' registers the interceptor that does it.
 */
import { expect, it, vi } from 'vitest'
import { http } from '@/platform/http'
import { fakeService } from '../../tests/fakeService'
import './files'

it.each([
  ['a longer one', 18, 'silence'],
  ['a longer one, whose end the service misses', 18, { status: 400 }],
  ['a shorter one', 3, 'silence'],
] as const)(
  'says that a file was edited after it was chosen, where the browser sends %s',
  async (_, length, answer) => {
    fakeService({ 'POST files': answer })
    const file = new File(['Monday'], 'week.txt')
    // 'Monday' has 6 bytes, so both 18 and 3 differ from the file's size, and canBeRead gives
    // false.
    vi.spyOn(file, 'arrayBuffer').mockResolvedValue(new ArrayBuffer(length))
    const body = new FormData()
    body.append('file', file)
    await expect(http.post('files', body)).rejects.toThrow('The file has changed since you chose it')
  },
)
