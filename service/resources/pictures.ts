import { publicCall, type Routes } from '../calls'
import { uploaded } from '../lists'

const pick = <T>(list: T[], seed: number) => list[seed % list.length]!

/** A drawn face, always the same for the same person. */
function face(id: number, hasLongHair: boolean) {
  const skin = pick(['#f0c8a4', '#d99c6c', '#a56a43', '#f4d7bf'], id)
  const hair = pick(['#4a2c1d', '#1f1a17', '#b4823f', '#7a3b1e', '#6b6b70'], id * 3 + 1)
  const shirt = pick(['#5b4b8a', '#2f6f73', '#a43d52', '#2c4d7a', '#5f7137'], id * 7 + 2)
  const ground = pick(['#d9e6da', '#f1ddc6', '#d7dfea', '#e6d9e8'], id * 5 + 3)
  const long = hasLongHair ? `<path fill="${hair}" d="M26 44c0-34 48-34 48 0v30H26z"/>` : ''
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><path fill="${ground}" d="M0 0h100v100H0z"/>${long}<path fill="${shirt}" d="M14 100c0-30 72-30 72 0z"/><path fill="${skin}" d="M43 60h14v18H43z"/><circle cx="50" cy="46" r="20" fill="${skin}"/><path fill="${hair}" d="M29 46c-2-30 44-30 42 0-6-4-8-10-12-13-8 6-20 7-30 13z"/></svg>`
}

/** What staff have uploaded, else a drawn face. */
const picture = publicCall(({ service, params }) => {
  const id = Number(params.id)
  const own = service.people.find((person) => person.id === id)?.picture
  if (own) return uploaded(own)
  return new Response(face(id, params.version === 'woman' || id % 2 === 1), {
    headers: { 'Content-Type': 'image/svg+xml' },
  })
})

export default {
  'GET api/v1/user/:id/picture/': picture,
  'GET api/v1/user/:id/picture/:version': picture,
} satisfies Routes
