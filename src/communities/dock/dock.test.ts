import { openMini, useDock } from './dock';

test('the last three chats that were opened are kept, each once', () => {
  useDock.setState({ dm: 'full' });
  for (const id of ['a', 'b', 'c', 'a', 'd']) openMini(id);
  expect(useDock.getState()).toMatchObject({ minis: ['d', 'a', 'c'], mini: 'd', dm: null });
});
