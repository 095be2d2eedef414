import { cleanFireflies } from './fireflies';

const burst = { conversationId: 'c1', userId: 'u1', emoji: '🔥', id: '' };

test('a burst keeps its four fields and a short id', () => {
  expect(cleanFireflies({ ...burst, id: 'x'.repeat(100), extra: 1 })).toEqual({
    ...burst,
    id: 'x'.repeat(64),
  });
  expect(cleanFireflies({ ...burst, emoji: '\u2764\uFE0F' })).not.toBeNull();
});

test.each([[null], ['fire'], [{ ...burst, emoji: '\u2764' }], [{ ...burst, conversationId: 7 }]])(
  '%j is refused',
  (payload) => {
    expect(cleanFireflies(payload)).toBeNull();
  },
);
