import { useEffect, useState } from 'react';
import { copyText } from '@/platform/copyText';

const COPIED_MS = 1600;

/** Copies a text, and tells for a moment that it was done. */
export function useCopy() {
  const [copiedAt, setCopiedAt] = useState(0);
  useEffect(() => {
    if (!copiedAt) return;
    const timer = setTimeout(() => setCopiedAt(0), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copiedAt]);

  async function copy(text: string) {
    const done = await copyText(text);
    if (done) setCopiedAt(Date.now());
    return done;
  }
  return { copied: copiedAt > 0, copy };
}
