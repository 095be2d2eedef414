import { useStore } from './store';

/** Names the chat on screen, or null. */
export const setViewing = (chatId: string | null): void => useStore.setState({ viewing: chatId });

/** The chats on screen, one over the other. */
let shown: { chatId: string; height: number }[] = [];

/**
 * Names a chat as the one on screen, unless another one lies higher. The function that it returns hands that back to the
 * one beneath, if any.
 */
export function showChat(chatId: string, height = 0): () => void {
  const mine = { chatId, height };
  const tell = () => setViewing(shown.at(-1)?.chatId ?? null);
  shown = [...shown, mine].sort((one, other) => one.height - other.height);
  tell();
  return () => {
    shown = shown.filter((other) => other !== mine);
    tell();
  };
}
