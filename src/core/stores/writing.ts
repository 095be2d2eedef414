import { create } from 'zustand';
import { canBeSeen, MESSAGE_MAX } from '@/rules';
import { keepRunningWhile } from '../keepRunning';
import { findsOwnKeys } from '../ownKeys';
import type { Attachment, Message, ScheduledMessage, VoiceNote } from '../records';
import { onSignOut } from '../session';

type Selection = { start: number; end: number };

/** A file on this device, to be sent. `size` is null when whoever handed it over didn't say. */
export type PickedFile = {
  uri: string;
  name: string;
  kind: 'image' | 'video' | 'file';
  size: number | null;
  /** The MIME type of a photo that is still as the camera made it. */
  raw?: string;
};

/** A file in the tray. Without an attachment and without an error it's on its way to the server. */
export type UploadItem = PickedFile & {
  key: string;
  /** Just taken with the camera, which keeps no copy of it. */
  isOnlyHere?: boolean;
  attachment?: Attachment;
  error?: string;
  /** It wasn't refused, but didn't get through: it goes out again by itself. */
  offline?: boolean;
};

/**
 * A recorded note that isn't a message yet: on its way, or `failed` until somebody sends it. With an attachment the server
 * has it already, and it can be sent though its file is gone.
 */
export type WaitingNote = {
  uri: string;
  name: string;
  voice: VoiceNote;
  failed: boolean;
  /** The server won't take it: it isn't uploaded again by itself. */
  refused?: boolean;
  attachment?: Attachment;
  /** Of the message that it becomes: two tabs of a browser may send it. */
  clientId?: string;
};

/** My message that the server will send, and what I'm changing it to. */
export type Scheduled = ScheduledMessage & { edited?: string };

/** A poll that isn't posted yet. */
export type PollDraft = { question: string; choices: string[]; multi: boolean };

type Words = {
  text: string;
  /** What the next message answers. */
  reply?: Message;
  /** My message that the text is to replace. */
  editing?: Message;
  /** What was being written when an edit began, or an edit over which a reply was chosen: it's there again afterwards. */
  aside?: Words;
};

/** A forum's signal that isn't posted yet. */
export type SignalDraft = { title: string; message: string; tagIds: string[] };

/**
 * What is begun in one chat, or in a thread. All of it is kept, and given back to whoever is no longer there: `allWords`
 * knows where words stand in it, and `conversation/handBack` where files do.
 */
export type Writing = Words & {
  selection: Selection;
  /**
   * Where the field is told to stand. It reports its selection a little late, so after a change that was made for
   * the user it's told once, and is free again with its next report.
   */
  forced?: Selection;
  /** The files that the next message takes along. */
  tray?: UploadItem[];
  /** When the camera was opened for it, until that has answered. */
  cameraSince?: number;
  /** The next message fades away once everyone has read it. */
  lantern?: boolean;
  /** Stands in a sheet of its own, and is there again when that was closed by mistake. */
  poll?: PollDraft;
  signal?: SignalDraft;
  notes?: WaitingNote[];
  /** As the server told it last. */
  scheduled?: Scheduled[];
  /** Replies in a thread until they have arrived, by their echoes. */
  replies?: { echoId: string; text: string; reply?: Message }[];
  /** Edits until they are saved. */
  saving?: { text: string; editing: Message }[];
};

const at = (place: number): Selection => ({ start: place, end: place });

/** Shared, because a selector that makes a new record each time redraws for ever. */
const nothing: Writing = { text: '', selection: at(0) };

const isNothing = ({ selection, forced, ...held }: Writing) =>
  Object.values(held).every((part) => !part || (Array.isArray(part) && part.length === 0));

/**
 * By chat, and by thread. Every field in which something is written for a chat reads and writes it here, so that it
 * waits there when the field goes. All of it is plain data: it can be stored as it is, and put back with `setState`.
 * A chat in which nothing is being written has no entry.
 */
export const useWriting = findsOwnKeys(create<Record<string, Writing>>()(() => ({})));

onSignOut(() => useWriting.setState({}, true));

/** A scheduled message is safe with the server, unless I'm changing it. */
const isAtRisk = ({ scheduled = [], ...begun }: Writing) =>
  !isNothing(begun) || scheduled.some(({ edited }) => edited !== undefined);

keepRunningWhile(useWriting, (all) => Object.values(all).some(isAtRisk));

export const writingIn = (chatId: string): Writing => useWriting.getState()[chatId] ?? nothing;

export function changeWriting(chatId: string, change: (now: Writing) => Writing): void {
  const { [chatId]: before, ...others } = useWriting.getState();
  const next = change(before ?? nothing);
  if (next === before || (!before && isNothing(next))) return;
  useWriting.setState(isNothing(next) ? others : { ...others, [chatId]: next }, true);
}

const put = (now: Writing, words: Words, selection = at(words.text.length)): Writing => ({
  ...now,
  reply: undefined,
  editing: undefined,
  aside: undefined,
  ...words,
  selection,
  forced: selection,
});

/** What is there once the edit under way, if any, is over. */
const afterEdit = (now: Writing) => (now.editing ? put(now, now.aside ?? nothing) : now);

/** What was set aside for an answer comes back as soon as there is room. */
const withAside = (now: Writing) =>
  now.aside && !now.editing && !now.reply && now.text === '' ? put(now, now.aside) : now;

/** What of a text can be sent: "" where there is nothing to see. */
export const wordsToSend = (text: string): string => (canBeSeen(text) ? text.trim() : '');

const join = (texts: string[], by: string) => texts.map(wordsToSend).filter(Boolean).join(by);

/** All words that were begun there, also those in other fields, and what was set aside. */
export function allWords(writing: Writing): string {
  const { poll, signal, replies = [] } = writing;
  const texts = [...replies, ...begun(writing)].map(({ text }) => text);
  if (poll) texts.push(join([poll.question, ...poll.choices], '\n'));
  if (signal) texts.push(join([signal.title, signal.message], '\n'));
  return join(texts, '\n\n');
}

/** Lets go of all of them. */
export const deleteWords = (chatId: string): void =>
  changeWriting(chatId, (now) =>
    put({ ...now, poll: undefined, signal: undefined, replies: undefined, lantern: false }, nothing),
  );

export const isTooLong = (text: string): boolean => text.trim().length > MESSAGE_MAX;

/** Puts in another text; without a selection, the caret goes to its end. One that is too long is dropped. */
export function writeText(chatId: string, text: string, selection = at(text.length)): void {
  if (text.length > MESSAGE_MAX) return;
  changeWriting(chatId, (now) => ({ ...now, text, selection, forced: selection }));
}

/** Puts something in place of a part of the text, else of what is selected, and the caret behind it. */
export function insertText(chatId: string, inserted: string, part?: Selection): void {
  const { text, selection } = writingIn(chatId);
  const { start, end } = part ?? selection;
  writeText(chatId, text.slice(0, start) + inserted + text.slice(end), at(start + inserted.length));
}

/** What was begun, and what waits beneath, the newest first. An edit in which nothing was changed doesn't count. */
function begun({ text, reply, editing, aside }: Words): Words[] {
  const beneath = aside ? begun(aside) : [];
  const isBegun = editing ? text !== editing.body : text !== '' || reply;
  return isBegun ? [{ text, reply, editing }, ...beneath] : beneath;
}

const setAside = (waiting: Words[]) =>
  waiting.reduceRight<Words | undefined>((aside, words) => ({ ...words, aside }), undefined);

export const startReply = (chatId: string, reply: Message): void =>
  changeWriting(chatId, (now) =>
    now.editing && now.text !== now.editing.body
      ? put(now, { text: '', reply, aside: setAside(begun(now)) })
      : { ...afterEdit(now), reply },
  );

/** Chosen once more, an edit that was begun goes on. */
export const startEdit = (chatId: string, editing: Message): void =>
  changeWriting(chatId, (now) => {
    const all = begun(now);
    const mine = all.find((words) => words.editing?.id === editing.id);
    const aside = setAside(all.filter((words) => words !== mine));
    return put(now, { text: mine?.text ?? editing.body, editing, aside });
  });

/** Keeps an edit that is on its way: it's given back when the app ends meanwhile. Returns what lets go of it. */
export function keepEdit(chatId: string, editing: Message, text: string): () => void {
  const edit = { text, editing };
  changeWriting(chatId, ({ saving = [], ...now }) => ({ ...now, saving: [...saving, edit] }));
  return () =>
    changeWriting(chatId, (now) => ({ ...now, saving: now.saving?.filter((other) => other !== edit) }));
}

/** Gives a refused edit back. Whatever has been begun meanwhile comes after it. */
export const returnEdit = (chatId: string, editing: Message, text: string): void =>
  changeWriting(chatId, (now) => {
    const { text: typed, reply, editing: other, aside } = now;
    return put(now, { text, editing, aside: { text: typed, reply, editing: other, aside } });
  });

/**
 * Gives back words that can't be sent, in front of what was begun meanwhile. Those of an edit whose message is gone are
 * an ordinary text now.
 */
export const returnWords = (chatId: string, words: string, reply?: Message): void =>
  changeWriting(chatId, (now) => {
    const withWords = (others: Words) => ({
      ...others,
      text: [words, others.text].filter(Boolean).join('\n'),
      reply: reply ?? others.reply,
    });
    return now.editing ? { ...now, aside: withWords(now.aside ?? nothing) } : put(now, withWords(now));
  });

/** These words are on their way by themselves. Whatever was changed or added meanwhile stays. */
export const forgetWords = (chatId: string, words: string): void =>
  changeWriting(chatId, (now) => {
    const isSame = ({ text }: Words) => text.trim() === words;
    if (!now.editing) return isSame(now) ? put(now, now.aside ?? nothing) : now;
    return now.aside && isSame(now.aside) ? { ...now, aside: undefined } : now;
  });

/** Ends the edit or the reply. What was typed as an answer stays. */
export const cancelPurpose = (chatId: string): void =>
  changeWriting(chatId, (now) => (now.editing ? afterEdit(now) : withAside({ ...now, reply: undefined })));

/** Ends a reply whose answer went out by itself, such as a GIF. One that was chosen since goes on. */
export const endReply = (chatId: string, reply: Message | undefined): void =>
  changeWriting(chatId, (now) =>
    reply && now.reply === reply ? withAside({ ...now, reply: undefined }) : now,
  );

export const setLantern = (chatId: string, lantern: boolean): void =>
  changeWriting(chatId, (now) => ({ ...now, lantern }));

/** What was written is on its way: its words go, and what an edit set aside is there again. */
export const endWriting = (chatId: string): void =>
  changeWriting(chatId, (now) =>
    now.editing ? afterEdit(now) : put({ ...now, lantern: false }, now.aside ?? nothing),
  );

/** The `nativeID` of a chat's own field. */
export const placeOfWriting = (chatId: string) => `writing-${chatId}`;

/** What a text field needs to write here: `<TextInput {...useWritingField(chatId)} />`. */
export function useWritingField(chatId: string) {
  const { text, forced } = useWriting((s) => s[chatId]) ?? nothing;
  return {
    value: text,
    selection: forced,
    onChangeText: (next: string) =>
      changeWriting(chatId, (now) => ({
        ...now,
        text: next,
        // Suggestions follow what is typed at the end without waiting for the field's report.
        selection: now.selection.start >= now.text.length ? at(next.length) : now.selection,
        forced: undefined,
      })),
    onSelectionChange: ({ nativeEvent }: { nativeEvent: { selection: Selection } }) =>
      changeWriting(chatId, (now) => ({ ...now, selection: nativeEvent.selection, forced: undefined })),
  };
}
