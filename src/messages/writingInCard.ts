import { useEffect, useState } from 'react';
import { create } from 'zustand';

/** Whether somebody writes in a message's own field, as their guess in a game. */
export const useWritingInCard = create<{ is: boolean }>()(() => ({ is: false }));

/** For such a field. */
export function useCardField() {
  const [focused, setFocused] = useState(false);
  useEffect(() => {
    if (!focused) return;
    useWritingInCard.setState({ is: true });
    return () => useWritingInCard.setState({ is: false });
  }, [focused]);
  return { onFocus: () => setFocused(true), onBlur: () => setFocused(false) };
}
