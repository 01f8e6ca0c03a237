import { expect, it } from 'vitest'
import './kit' // starts it

it('shows the stand-in of a picture that is missing, and nothing of one without', () => {
  document.body.innerHTML = '<img src="/photo.jpg" data-stand-in="/woman.svg"><img src="/logo.png">'
  const [photo, logo] = document.querySelectorAll('img')
  for (const picture of [photo!, logo!]) picture.dispatchEvent(new Event('error'))
  expect(photo!.getAttribute('src')).toBe('/woman.svg')
  expect([photo!, logo!].map(({ style }) => style.visibility)).toEqual(['', 'hidden'])

  photo!.dispatchEvent(new Event('error')) // not even that one: it isn't asked for again and again
  expect(photo!.style.visibility).toBe('hidden')
  logo!.dispatchEvent(new Event('load'))
  expect(logo!.style.visibility).toBe('')
})
