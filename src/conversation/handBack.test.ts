import { eventually, localService } from '../../test/client';

const mockShare = jest.fn(async () => {});
jest.mock('@/platform/downloads', () => ({ share: mockShare }));

const { signIn } = localService();

test('a recording for a chat that is gone stays until it could be shared, and asks once', async () => {
  const me = await signIn('maya');
  const stack = () => me.useOverlayStack.getState().stack;
  me.useStore.setState(({ synced }) => ({ synced: { ...synced, conversations: true } }));
  me.handBackWords();
  const note = {
    chatId: 'gone',
    uri: 'data:,note',
    name: 'note.m4a',
    voice: { durationMs: 4000, peaks: [] },
  };
  me.useWaitingNotes.setState({ notes: [{ ...note, failed: true }] });
  await eventually(() => expect(stack()).toMatchObject([{ options: { title: "This wasn't sent" } }]));
  mockShare.mockRejectedValueOnce(new Error('nowhere to share to'));
  me.dismissTopOverlay();
  await eventually(() => expect(mockShare).toHaveBeenCalledTimes(1));
  me.useStore.setState(({ conversations }) => ({ conversations: { ...conversations } }));
  expect(me.useWaitingNotes.getState().notes).toHaveLength(1);
  expect(stack()).toEqual([]);
});
