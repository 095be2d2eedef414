/*
 * Turns typed text into an invite code, looks up where it leads and joins by it. Text, code,
 * preview and problem follow from one another on each render, and only the text and the error of a
 * failed join are kept.
 */
import { useState } from 'react';
import { cx } from '@/core/api';
import { joinByCode } from '@/core/stores/arriving';
import { useLookup } from '@/core/useLookup';
import { inviteCodeFrom } from '@/rules/inviteLinks';
import { useBusy } from '@/ui/useBusy';

const TYPING_MS = 250;

export type Invite = ReturnType<typeof useInvite>;

/** A pasted invite, and where it leads. */
export function useInvite(onDone: (cid: string) => void) {
  const [text, setText] = useState('');
  const [error, setError] = useState<string | null>(null);
  const { busy, run } = useBusy();
  const code = inviteCodeFrom(text);
  const { answer, isLooking } = useLookup(code, cx.linkPreview, TYPING_MS);
  // While a lookup runs, the previous answer is hidden. `entry` is then null, so `join` can't act
  // on a preview of another code.
  const preview = isLooking ? undefined : answer;
  const entry = preview?.ok ? preview.data.constellation : null;

  async function join() {
    if (!entry || !code) return;
    if (entry.joined) return onDone(entry.id);
    setError(null);
    const result = await run(() => joinByCode(code));
    if (!result) return;
    if (result.ok) onDone(result.data.constellation.id);
    else setError(result.message);
  }

  function type(next: string) {
    setText(next);
    setError(null);
  }

  const unreadable = text.trim() ? "That doesn't look like a Quivel invite." : null;
  // An empty field is no problem.
  const problem = !code ? unreadable : preview && !preview.ok ? preview.message : null;
  return { text, type, entry, problem, join, busy, error, setError };
}
