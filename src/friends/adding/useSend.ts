import { useState } from 'react';

/** What to tell once something was sent, or wasn't. */
export type Outcome = { tone: 'good' | 'danger'; text: string };

const trim = (text: string) => text.trim();

/** A field that is sent off and then emptied. A refused text stays in it. */
export function useSend(send: (text: string) => Promise<Outcome>, clean = trim) {
  const [text, setText] = useState('');
  const [busy, setBusy] = useState(false);
  const [notice, setNotice] = useState<Outcome | null>(null);

  async function submit() {
    const cleaned = clean(text);
    if (!cleaned || busy) return;
    setBusy(true);
    setNotice(null);
    const answer = await send(cleaned);
    setBusy(false);
    setNotice(answer);
    // The next one may have been typed meanwhile.
    if (answer.tone === 'good') setText((now) => (now === text ? '' : now));
  }
  return { text, setText, busy, notice, setNotice, submit };
}
