import { expect, it } from 'vitest'
import './kit' // it calls `hideMissingPictures`

it('shows the stand-in of a missing picture, and hides one that has none', () => {
  document.body.innerHTML = '<img src="/photo.jpg" data-stand-in="/woman.svg"><img src="/logo.png">'
  const [photo, logo] = document.querySelectorAll('img')
  for (const picture of [photo!, logo!]) picture.dispatchEvent(new Event('error'))
  expect(photo!.getAttribute('src')).toBe('/woman.svg')
  expect([photo!, logo!].map(({ style }) => style.visibility)).toEqual(['', 'hidden'])

  photo!.dispatchEvent(new Event('error')) // the stand-in is missing, too: it must not be fetched again and again
  expect(photo!.style.visibility).toBe('hidden')
  logo!.dispatchEvent(new Event('load'))
  expect(logo!.style.visibility).toBe('')
})
