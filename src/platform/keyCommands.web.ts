const withControl: Record<string, string> = { k: 'quick', f: 'find', '/': 'shortcuts', n: 'newMessage' };
const withAlt: Record<string, string> = { ArrowUp: 'prevNebula', ArrowDown: 'nextNebula' };

/** The command that a key press stands for, if any. */
export function commandOf(event: KeyboardEvent): string | undefined {
  if (event.isComposing || event.defaultPrevented || event.repeat) return undefined;
  const control = event.ctrlKey || event.metaKey;
  if (control) return event.altKey || event.shiftKey ? undefined : withControl[event.key.toLowerCase()];
  if (event.altKey) return withAlt[event.key];
  if (event.shiftKey) return undefined;
  if (event.key === 'Escape') return 'escape';
  return event.key === 'ArrowUp' && isEmptyField(event.target) ? 'editLast' : undefined;
}

/** Anywhere else the arrow moves the cursor or scrolls. */
const isEmptyField = (target: EventTarget | null) =>
  (target instanceof HTMLTextAreaElement || target instanceof HTMLInputElement) && target.value === '';
