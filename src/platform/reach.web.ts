import type { View } from 'react-native';

/** Where the keyboard has been, and the parts of the app that have opened since. The newest is the last. */
let trail: HTMLElement[] = [];
const opened = new WeakSet<HTMLElement>();
/** Whether anybody has used the keyboard, or pressed something, since the page was loaded. */
let isInUse = false;

/** What has opened beside the part that has the keyboard, and takes it all the same. */
let calling: HTMLElement | undefined;

const elementOf = (part: View | null) => part as unknown as HTMLElement | null;

const add = (place: HTMLElement) => {
  isInUse ||= !opened.has(place);
  trail = [...trail.filter((other) => other !== place && other.isConnected), place];
};

function enter(part: HTMLElement) {
  opened.add(part);
  add(part);
  // A field that takes the keyboard as it comes has it before the part around it is known.
  const now = document.activeElement;
  if (now instanceof HTMLElement && now !== part && part.contains(now)) add(now);
}

/** It may stay to let what it held fade away, but there is nothing in it any more. */
function leave(part: HTMLElement) {
  opened.delete(part);
  trail = trail.filter((place) => place !== part);
}

/** What is about to move in is hidden for a moment, and takes no keyboard until then. */
export const canBeReached = (place: Element) =>
  place.checkVisibility({ visibilityProperty: true }) && !place.closest('[inert]');

/**
 * Lets Tab, mouse and screen reader into a part of the app, or keeps them out. When the part that has the keyboard
 * goes, the keyboard moves on: into what has just opened, if that takes it, else back to where it came from.
 */
export function setReachable(
  part: View | null,
  reachable: boolean,
  takesKeyboard: boolean | 'atOnce' = true,
): (() => void) | undefined {
  const element = elementOf(part);
  if (!element) return undefined;
  element.inert = !reachable;
  if (!reachable) return undefined;
  if (takesKeyboard && !opened.has(element)) {
    enter(element);
    // What lies within another that opens with it is drawn first, and meant.
    if (takesKeyboard === 'atOnce' && !(calling && element.contains(calling))) calling = element;
  }
  moveOnSoon();
  if (!takesKeyboard) leave(element);
  return moveOnSoon;
}

/** What has this `nativeID`. A chat may stand on several screens, of which only the one in front is meant. */
export const findInReach = (id: string) =>
  [...document.querySelectorAll<HTMLElement>(`#${CSS.escape(id)}`)].find(canBeReached);

const DIALOGS = '[role=dialog], [role=alertdialog]';

let isMoving = false;

/** Once everything that changes at the same time is in place. */
function moveOnSoon() {
  if (isMoving) return;
  isMoving = true;
  queueMicrotask(() => {
    isMoving = false;
    moveOn();
  });
}

function moveOn(around?: HTMLElement | null) {
  const now = document.activeElement;
  const called = calling?.contains(now) ? undefined : calling;
  calling = undefined;
  if (!called && now && now !== document.body && canBeReached(now)) return;
  const places = [...trail, called, around].filter((place) => !!place);
  for (const place of places.filter(canBeReached).reverse()) {
    const target = opened.has(place) ? beginningOf(place) : place;
    // A page that has just been loaded is read from its top.
    if (!isInUse && !target.matches(DIALOGS)) return;
    target.focus({ preventScroll: true });
    if (document.activeElement === target) return;
  }
}

/** A dialog is read out by its name, a screen by its heading. */
function headOf(part: HTMLElement) {
  const heads = part.querySelectorAll<HTMLElement>(`${DIALOGS}, h1, h2`);
  return [...heads].find(canBeReached);
}

/** Fields by their `nativeID`, in which whoever comes to the part around them writes at once. */
const firstFields = new Set<string>();

export function beginAt(id: string): () => void {
  firstFields.add(id);
  return () => {
    firstFields.delete(id);
  };
}

function beginningOf(part: HTMLElement) {
  const field = [...firstFields].map(findInReach).find((place) => part.contains(place ?? null));
  if (field) return field;
  const head = headOf(part);
  if (!head) goOnToHead(part);
  const start = head ?? part;
  start.tabIndex = -1;
  start.style.outline = 'none';
  return start;
}

/** What is still loading, or about to move in, has no heading yet. */
function goOnToHead(part: HTMLElement) {
  const watcher = new MutationObserver(() => {
    const isWaiting = document.activeElement === part;
    if (isWaiting && !headOf(part)) return;
    watcher.disconnect();
    if (isWaiting) beginningOf(part).focus({ preventScroll: true });
  });
  watcher.observe(part, { childList: true, subtree: true, attributeFilter: ['style'] });
}

/** For a sheet that belongs to a screen: what lies around it there can't be reached until it closes. */
export function shutOffAround(sheet: View | null): () => void {
  const element = elementOf(sheet);
  if (!element) return () => {};
  const around = [...(element.parentElement?.children ?? [])].filter(
    (other): other is HTMLElement => other instanceof HTMLElement && other !== element && !other.inert,
  );
  const setAround = (inert: boolean) => {
    element.inert = !inert;
    for (const other of around) other.inert = inert;
    moveOnSoon();
  };
  enter(element);
  setAround(true);
  return () => setAround(false);
}

/** To what has this `nativeID`, and is in sight already. */
export const moveKeyboardTo = (id: string) => findInReach(id)?.focus({ preventScroll: true });

const fields = new WeakSet<HTMLTextAreaElement>();

/** A browser begins before the words that a field comes with, as those of a half-written message. */
function goOnAtEnd(place: HTMLElement) {
  if (!(place instanceof HTMLTextAreaElement) || fields.has(place)) return;
  fields.add(place);
  place.setSelectionRange(place.value.length, place.value.length);
}

export function followKeyboard(): () => void {
  const note = ({ target }: FocusEvent) => {
    add(target as HTMLElement);
    goOnAtEnd(target as HTMLElement);
  };
  // What had the keyboard may go by itself: a deleted message, a sheet that fades away, a page's loading frame.
  const lose = ({ target }: FocusEvent) => {
    const lost = target as HTMLElement;
    // Of a message, only a part may go, as what covered its spoiler.
    const around = lost.parentElement?.closest<HTMLElement>('[tabindex="0"]');
    queueMicrotask(() => canBeReached(lost) || moveOn(around));
  };
  document.addEventListener('focusin', note);
  document.addEventListener('focusout', lose);
  return () => {
    document.removeEventListener('focusin', note);
    document.removeEventListener('focusout', lose);
  };
}
