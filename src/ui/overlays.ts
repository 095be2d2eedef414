import type { ReactNode } from 'react';
import { create } from 'zustand';
import { onSignOut } from '@/core/session';
import type { IconName } from './icons';
import { endQuestions } from './pending';

export type ConfirmOptions = {
  title: string;
  message?: string;
  /** The words that it is about. */
  quote?: string;
  /** "OK" unless given. */
  confirmLabel?: string;
  /** "Cancel" unless given; null leaves the button out. */
  cancelLabel?: string | null;
  danger?: boolean;
};

export type ChoiceItem = {
  key: string;
  label: string;
  detail?: string;
  icon?: IconName;
  /** A colour, drawn as a dot. */
  swatch?: string;
  danger?: boolean;
  checked?: boolean;
};

type ConfirmEntry = {
  id: number;
  kind: 'confirm';
  options: ConfirmOptions;
  resolve: (agreed: boolean) => void;
};

type SheetEntry = {
  id: number;
  kind: 'sheet';
  items: ChoiceItem[];
  title?: string;
  header?: ReactNode;
  resolve: (key: string | null) => void;
};

export type OverlayEntry = ConfirmEntry | SheetEntry;

/** Oldest first. Only the last one is drawn; those beneath wait for their turn. */
export const useOverlayStack = create<{ stack: OverlayEntry[] }>()(() => ({ stack: [] }));

let lastId = 0;

const push = (entry: OverlayEntry) => useOverlayStack.setState(({ stack }) => ({ stack: [...stack, entry] }));

/** Asks in a dialog. False when it is dismissed. */
export function confirm(options: ConfirmOptions): Promise<boolean> {
  return new Promise((resolve) => push({ id: ++lastId, kind: 'confirm', options, resolve }));
}

/** Tells in a dialog, and waits until it is closed. */
export async function inform(title: string, message?: string): Promise<void> {
  await confirm({ title, message, confirmLabel: 'OK', cancelLabel: null });
}

/** Offers rows in a sheet: the chosen row's key, which may be "", or null when it is dismissed. */
export function chooseFrom(items: ChoiceItem[], title?: string, header?: ReactNode): Promise<string | null> {
  return new Promise((resolve) => push({ id: ++lastId, kind: 'sheet', items, title, header, resolve }));
}

/** Draws the rows of an open sheet anew, as one with a tick that has moved. */
export const changeChoices = (title: string, items: ChoiceItem[]) =>
  useOverlayStack.setState(({ stack }) => ({
    stack: stack.map((entry) =>
      entry.kind === 'sheet' && entry.title === title ? { ...entry, items } : entry,
    ),
  }));

/** What a menu offers, with what it then does. */
export type Choice = ChoiceItem & { run: () => unknown };

/** Offers those that there are, and does what is chosen. */
export async function runChoice(choices: (Choice | false | '' | null | undefined)[], title: string) {
  const items = choices.filter((choice) => !!choice);
  const key = await chooseFrom(items, title);
  await items.find((item) => item.key === key)?.run();
}

/**
 * Answers the entry that was on screen. A second tap before the next drawing finds it gone and does nothing.
 * The entry leaves first, so whoever waits can open the next overlay at once.
 */
function take<Entry extends OverlayEntry>(entry: Entry): Entry | undefined {
  const { stack } = useOverlayStack.getState();
  const others = stack.filter(({ id }) => id !== entry.id);
  if (others.length === stack.length) return undefined;
  useOverlayStack.setState({ stack: others });
  return entry;
}

export const answerConfirm = (entry: ConfirmEntry, agreed: boolean) => take(entry)?.resolve(agreed);
export const answerChoice = (entry: SheetEntry, key: string | null) => take(entry)?.resolve(key);

const dismiss = (entry: OverlayEntry) =>
  entry.kind === 'sheet'
    ? answerChoice(entry, null)
    : answerConfirm(entry, entry.options.cancelLabel === null);

export function dismissTopOverlay(): boolean {
  const top = useOverlayStack.getState().stack.at(-1);
  if (top) dismiss(top);
  return top !== undefined;
}

/** Asks for as long as there is a reason to: `onGone` calls back when it's gone, and so is the question then. */
export async function askUntil<Answer>(
  onGone: (run: () => void) => () => void,
  ask: () => Promise<Answer>,
): Promise<Answer> {
  const asking = ask();
  const entry = useOverlayStack.getState().stack.at(-1);
  const stop = onGone(() => entry && dismiss(entry));
  const answer = await asking;
  stop();
  return answer;
}

/** For whoever closes the screen that asked, or when what it was about is gone. */
export function dismissOverlays() {
  for (const _ of useOverlayStack.getState().stack) dismissTopOverlay();
  endQuestions();
}

onSignOut(dismissOverlays);

/** The widest that any sheet is drawn. */
export const SHEET_MAX_WIDTH = 560;
