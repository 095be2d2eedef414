/** Where a constellation's three banner stars stand: its id alone decides, so they are the same everywhere. */
export function starPlaces(id: string, width: number) {
  let hash = 0;
  for (const character of id) hash = (hash * 33 + (character.codePointAt(0) ?? 0)) >>> 0;
  const offset = (bits: number, range: number) => ((hash >> bits) % range) - range / 2;
  return [
    { left: 30 + offset(3, 20), top: 20 + offset(6, 10) },
    { left: Math.round(width * 0.4) + offset(9, 40), top: 42 + offset(12, 12) },
    { right: 60 + offset(15, 30), top: 18 + offset(18, 10) },
  ] as const;
}
