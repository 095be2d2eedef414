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
  hideNebula();
  look();
  hideOther();
  look();
  expect(seen).toEqual(['mini', 'nebula', 'other', null]);
});
