/*
 * Runs the wrapped router on a stack of four open screens, with a link that asks to go back.
 */
import { linksAbove } from './linksAbove';

test.each([
  ['another chat', 'chat/[id]', ['(tabs)', 'chat/[id]', 'call', 'edit-profile', 'chat/[id]']],
  ['the call', 'call', ['(tabs)', 'chat/[id]', 'call']],
])('a link to %s leaves what somebody writes in place, unless it leads back', (_, name, after) => {
  const names = ['(tabs)', 'chat/[id]', 'call', 'edit-profile'];
  const more = { routeNames: names, routeParamList: {}, routeGetIdList: {} };
  const router = linksAbove({});
  const open = names.map((name) => ({ name, key: name }));
  const state = router.getRehydratedState({ routes: open, index: 3 }, more);
  // For `chat/[id]` the bracket turns `pop` to false, so a fifth screen opens; `call` keeps it and
  // loses `edit-profile` above.
  const link = { type: 'NAVIGATE', payload: { name, params: { id: 'b' }, pop: true } } as const;
  const now = router.getStateForAction(state, link, more);
  expect(now?.routes.map((route) => route.name)).toEqual(after);
});
