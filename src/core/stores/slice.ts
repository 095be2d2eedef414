import { createContext, use } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { listeners } from '../listeners';
import { findsOwnKeys, ownKeys } from '../ownKeys';
import type { CallsState } from './calls';
import type { ChatsState } from './chats';
import type { ConnectionState } from './connection';
import type { MessagesState } from './messages';
import type { NoticesState } from './notices';
import type { PeopleState } from './people';

export type StoreState = ConnectionState &
  ChatsState &
  MessagesState &
  PeopleState &
  CallsState &
  NoticesState;

const state = findsOwnKeys(createStore<StoreState>()(() => ({}) as StoreState));

type Listener = Parameters<typeof state.subscribe>[0];
const screens = new Set<Listener>();
let drawn = state.getState();
let waits = false;

function draw() {
  const before = drawn;
  drawn = state.getState();
  if (drawn === before) return;
  for (const tell of [...screens]) tell(drawn, before);
}

state.subscribe(() => {
  if (!waits) draw();
});

/** Like `subscribe`, for what only draws: see `drawTogether`. */
export const onDraw = (listener: Listener): (() => void) => {
  screens.add(listener);
  return () => {
    screens.delete(listener);
  };
};

const TOGETHER_MS = 200;
let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * Changes the store now, as always, but screens hear of changes that come quickly once for all: a phone couldn't keep up
 * with drawing each message of a busy group. The first is drawn at once, and any other change brings those that wait.
 */
export function drawTogether(change: () => void): void {
  waits = true;
  try {
    change();
  } finally {
    waits = false;
  }
  if (timer) return;
  draw();
  timer = setTimeout(() => {
    timer = undefined;
    if (drawn !== state.getState()) drawTogether(() => {});
  }, TOGETHER_MS);
}

const shown = { ...state, subscribe: onDraw };

/** The store as the parts of a screen hear of it. */
export const ShownContext = createContext(shown);

/**
 * The store for a screen that others can lie over. Nobody sees there what changes meanwhile, but a phone would draw it:
 * so its parts hear of changes only while the screen follows them, and when that begins.
 */
export function storeOfScreen() {
  const { add, tell } = listeners<Parameters<Listener>>();
  function follow() {
    tell(drawn, drawn);
    return onDraw(tell);
  }
  return { store: { ...shown, subscribe: add }, follow };
}

const useShown = <Part>(select: (now: StoreState) => Part) => useStore(use(ShownContext), select);

/** What each subject's file writes to. Everybody else reads it as `useStore` of store.ts, where no part is missing. */
export const store = Object.assign(useShown, state);

/** Adds a subject's part to the store, as it is before the first answer and after a sign-out. */
export function addSlice<Slice extends Partial<StoreState>>(slice: Slice): void {
  Object.assign(store.getInitialState(), ownKeys(slice));
}

export const resetStore = () => store.setState(store.getInitialState(), true);
