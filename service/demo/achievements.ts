export interface Achievement {
  id: number
  /** A number and what it counts. */
  name: string
  image: string
}

const group = (first: number, kind: string, shape: string, counts: number[]): Achievement[] =>
  counts.map((count, index) => ({
    id: first + index,
    name: `${count}_${kind}`,
    image: `${shape}/${shape}_${['bronze', 'silver', 'gold', 'dark'][index]}.svg`,
  }))

/** What members can reach by coming. */
export const achievements = [
  group(1, 'visits', 'weight', [10, 50, 100, 250]),
  group(11, 'visits_per_month', 'heart', [8, 12, 20]),
  group(21, 'visits_per_week', 'timer', [3, 5]),
  group(31, 'visits_in_a_row', 'shield', [3, 7]),
]
