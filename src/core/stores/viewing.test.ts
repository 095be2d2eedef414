/*
 * Checks that `viewing` names the topmost chat on screen as chats are shown and hidden in any
 * order, where a greater height wins over a later start.
 */
import { useStore } from './store';
import { showChat } from './viewing';

test('the chat beneath is on screen again when the one over it goes, in whatever order they do', () => {
  const seen: (string | null)[] = [];
  const look = () => seen.push(useStore.getState().viewing);
  const hideNebula = showChat('nebula');
  const hideMini = showChat('mini');
  look();
  hideMini();
  look();
  const hideOther = showChat('other');
  // Nebula lies beneath other by now, so hiding it changes nothing on screen.
  hideNebula();
  look();
  hideOther();
  look();
  expect(seen).toEqual(['mini', 'nebula', 'other', null]);
});

test('a chat that comes up beneath another one isn’t the one on screen', () => {
  const hideMini = showChat('mini', 1);
  const hideNebula = showChat('nebula');
  expect(useStore.getState().viewing).toBe('mini');
  hideMini();
  expect(useStore.getState().viewing).toBe('nebula');
  hideNebula();
});
