import { expectOtherField } from './typing.web';

const MENU = '[data-menu]';
const LONG_LIST = '[data-long-list]';
const ITEMS: Record<string, string> = {
  [MENU]: 'button',
  [LONG_LIST]: 'button',
  '[role=radiogroup]': 'radio',
  '[role=tablist]': 'tab',
  '[role=toolbar]': 'button',
};
const KINDS = Object.keys(ITEMS);

const groups = () => [...document.querySelectorAll(KINDS.join())];

/** Those within it, and those that it owns from afar. */
function itemsOf(group: Element) {
  const role = ITEMS[KINDS.find((kind) => group.matches(kind)) ?? ''];
  const owned = group.getAttribute('aria-owns')?.split(' ') ?? [];
  const items = [
    ...group.querySelectorAll(`[role=${role}]:not(:disabled)`),
    ...owned.map((id) => document.getElementById(id)),
  ];
  return items.filter((item) => item instanceof HTMLElement);
}

/** As a browser does for its own: choices of one group are one stop for Tab, and arrows lead from one to the next. */
export function moveInGroups(event: KeyboardEvent) {
  if (event.altKey || event.ctrlKey || event.metaKey) return;
  const now = event.target as HTMLElement;
  if (event.key === 'Tab') {
    for (const group of groups()) {
      if (group.matches(MENU)) continue;
      const items = itemsOf(group);
      const isChosen = (item: Element) => item.matches('[aria-checked=true], [aria-selected=true]');
      const stop = items.find((item) => item === now) ?? items.find(isChosen) ?? items[0];
      passOver(items.filter((item) => item !== stop));
    }
    return;
  }
  if (!event.key.startsWith('Arrow')) return;
  const group = groups().find((group) => itemsOf(group).includes(now)) ?? menuIn(now);
  const next = group && neighbour(itemsOf(group), now, event.key, group.matches(LONG_LIST));
  if (!next) return;
  event.preventDefault();
  next.focus();
  // A space takes it, and isn't for the chat, though there was a click before.
  expectOtherField();
  // What is only chosen, and starts nothing, follows the arrows.
  if (next.role !== 'button' && !next.closest('[data-by-press]')) next.click();
}

/** As it opens, the dialog around it has the keyboard. */
const menuIn = (now: HTMLElement) =>
  now.matches('[role=dialog]') ? (now.closest(MENU) ?? now.querySelector(MENU)) : null;

/** Above and below in a grid, else the one before or after. The rows of a long list are drawn as it scrolls. */
function neighbour(items: HTMLElement[], now: HTMLElement, key: string, isLong: boolean) {
  const isBack = key === 'ArrowUp' || key === 'ArrowLeft';
  if (!items.includes(now)) return items.at(isBack ? -1 : 0);
  if (key === 'ArrowUp' || key === 'ArrowDown') {
    const from = now.getBoundingClientRect();
    const away = (item: HTMLElement) => {
      const { x, y } = item.getBoundingClientRect();
      const rows = (isBack ? from.y - y : y - from.y) / from.height;
      return rows > 0.5 ? 100 * rows + Math.abs(x - from.x) / from.width : Number.POSITIVE_INFINITY;
    };
    const nearest = items.reduce((best, item) => (away(item) < away(best) ? item : best));
    if (away(nearest) < Number.POSITIVE_INFINITY) return nearest;
    if (isLong) return undefined;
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
