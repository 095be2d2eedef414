/** Lets go of who is picked, and picks others while there is room. */
export function togglePicked(picked: readonly string[], id: string, room: number) {
  if (picked.includes(id)) return picked.filter((other) => other !== id);
  return picked.length < room ? [...picked, id] : [...picked];
}
