/*
 * Checks that the open forward screen follows the stored message: its preview shows the body
 * first, and the notice in its place once the message is marked as deleted.
 */
import { act, render, screen } from '@testing-library/react-native';
import { setChatMessages } from '@/core/stores/messages';
import { LayerRoot } from '@/ui/layers';
import { message } from '../../test/records';
import { ForwardScreen } from './ForwardScreen';

test('a message that is deleted before it is forwarded says so', () => {
  // No request ever settles, so the targets stay unloaded and only the store changes the screen.
  globalThis.fetch = () => new Promise(() => {});
  const text = message({ id: 'm', conversationId: 'chat', body: 'The party is off!' });
  setChatMessages('chat', { list: [text] });
  render(
    <LayerRoot>
      <ForwardScreen mid="m" />
    </LayerRoot>,
  );
  expect(screen.getByText('The party is off!')).toBeTruthy();
  act(() => setChatMessages('chat', { list: [{ ...text, body: '', deleted: true }] }));
  expect(screen.getByText('Message deleted')).toBeTruthy();
});
