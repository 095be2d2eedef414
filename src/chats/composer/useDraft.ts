import { useState } from 'react';
import { useKeepRunning } from '@/core/keepRunning';
import { MESSAGE_MAX } from '@/rules';

type Selection = { start: number; end: number };

type Draft = {
  text: string;
  selection: Selection;
  /**
   * Where the field is told to stand. It reports its selection a little late, so after a change that was made for
   * the user it's told once, and is free again with its next report.
   */
  forced?: Selection;
};

const at = (place: number): Selection => ({ start: place, end: place });

/** The text being written, and what is selected in it. */
export function useDraft() {
  const [draft, setDraft] = useState<Draft>({ text: '', selection: at(0) });
  const { text, selection } = draft;
  useKeepRunning(text !== '');

  /** An insertion that would make the text too long is dropped. */
  const change = (edit: (now: Draft) => Draft) =>
    setDraft((now) => {
      const next = edit(now);
      return next.text.length > MESSAGE_MAX ? now : { ...next, forced: next.selection };
    });

  return {
    text,
    selection,
    /** Without a selection, the caret goes to the end. */
    put: (next: string, chosen?: Selection) =>
      change(() => ({ text: next, selection: chosen ?? at(next.length) })),
    /** Puts something in place of a part of the text, else of what is selected, and the caret behind it. */
    insert: (inserted: string, part?: Selection) =>
      change((now) => {
        const { start, end } = part ?? now.selection;
        return {
          text: now.text.slice(0, start) + inserted + now.text.slice(end),
          selection: at(start + inserted.length),
        };
      }),
    field: {
      value: text,
      selection: draft.forced,
      onChangeText: (next: string) =>
        setDraft((now) => ({
          text: next,
          // Suggestions follow what is typed at the end without waiting for the field's report.
          selection: now.selection.start >= now.text.length ? at(next.length) : now.selection,
        })),
      onSelectionChange: ({ nativeEvent }: { nativeEvent: { selection: Selection } }) =>
        setDraft((now) => ({ text: now.text, selection: nativeEvent.selection })),
    },
  };
}
