/** A list without the item, or else with it at the end, as long as there is room. */
export function toggled<Item>(list: readonly Item[], item: Item, room = Number.POSITIVE_INFINITY): Item[] {
  if (list.includes(item)) return list.filter((other) => other !== item);
  return list.length < room ? [...list, item] : [...list];
}
