const ITEMS: Record<string, string> = { radiogroup: 'radio', tablist: 'tab', toolbar: 'button' };
const GROUPS = Object.keys(ITEMS).map((role) => `[role=${role}]`);

/** Those within it, and those that it owns from afar. */
function itemsOf(group: Element) {
  const role = ITEMS[group.getAttribute('role') ?? ''];
  const owned = group.getAttribute('aria-owns')?.split(' ') ?? [];
  const items = [
    ...group.querySelectorAll(`[role=${role}]`),
    ...owned.map((id) => document.getElementById(id)),
  ];
  return items.filter((item) => item instanceof HTMLElement);
}

/** As a browser does for its own: choices of one group are one stop for Tab, and arrows lead from one to the next. */
export function moveInGroups(event: KeyboardEvent) {
  if (event.altKey || event.ctrlKey || event.metaKey) return;
  const now = event.target as HTMLElement;
  if (event.key === 'Tab') {
    for (const group of document.querySelectorAll(GROUPS.join())) {
      const items = itemsOf(group);
      const isChosen = (item: Element) => item.matches('[aria-checked=true], [aria-selected=true]');
      const stop = items.find((item) => item === now) ?? items.find(isChosen) ?? items[0];
      passOver(items.filter((item) => item !== stop));
    }
    return;
  }
  if (!event.key.startsWith('Arrow')) return;
  const items = [...document.querySelectorAll(GROUPS.join())]
    .map(itemsOf)
    .find((items) => items.includes(now));
  const next = items && neighbour(items, now, event.key);
  if (!next) return;
  event.preventDefault();
  next.focus();
  // What is only chosen, and starts nothing, follows the arrows.
  if (next.role !== 'button' && !next.closest('[data-by-press]')) next.click();
}

/** Above and below in a grid, else the one before or after. */
function neighbour(items: HTMLElement[], now: HTMLElement, key: string) {
  const isBack = key === 'ArrowUp' || key === 'ArrowLeft';
  if (key === 'ArrowUp' || key === 'ArrowDown') {
    const from = now.getBoundingClientRect();
    const away = (item: HTMLElement) => {
      const { x, y } = item.getBoundingClientRect();
      const rows = (isBack ? from.y - y : y - from.y) / from.height;
      return rows > 0.5 ? 100 * rows + Math.abs(x - from.x) / from.width : Number.POSITIVE_INFINITY;
    };
    const nearest = items.reduce((best, item) => (away(item) < away(best) ? item : best));
    if (away(nearest) < Number.POSITIVE_INFINITY) return nearest;
  }
  return items.at((items.indexOf(now) + (isBack ? -1 : 1)) % items.length);
}

/** For this one press, which the browser acts upon right after us. */
function passOver(items: HTMLElement[]) {
  for (const item of items) item.tabIndex = -1;
  setTimeout(() => {
    for (const item of items) item.tabIndex = 0;
  });
}
