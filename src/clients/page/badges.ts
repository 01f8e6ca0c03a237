const pictures = import.meta.glob<string>('../pictures/badges/*/*.png', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
})

/** The picture of an achievement, whose `image` is like "heart/heart_gold.svg". Undefined if we have none yet. */
export const badgeOf = (image: string | null): string | undefined =>
  pictures[`../pictures/badges/${image?.replace('.svg', '.png')}`]
