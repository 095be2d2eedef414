/*
 * Checks that a message arriving while MessageList is still finding its end is held back and then
 * drawn. Under Jest no view reports a size by itself, so the tests put messages into the store,
 * send layout events by hand and move fake time on until the list has settled.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setChatMessages } from '@/core/stores/messages';
import { Text } from '@/ui/controls';
import { message } from '../../test/records';
import { MessageList } from './MessageList';

const holds = (...bodies: string[]) =>
  setChatMessages('chat', {
    list: bodies.map((body) => message({ id: body, body })),
    loaded: true,
    hasMore: false,
  });

/** As a phone does, once something is drawn. */
function tellSizes() {
  // Host views only: the components wrapped around them pass the same `onLayout` down, and would
  // be told twice.
  const isTold = ({ type, props }: typeof screen.root) => typeof type === 'string' && !!props.onLayout;
  for (const view of screen.root.findAll(isTold)) {
    const height = view.props.onScroll || view.props.testID === 'messages' ? 600 : 40;
    fireEvent(view, 'layout', { nativeEvent: { layout: { x: 0, y: 0, width: 390, height } } });
  }
}

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

async function open() {
  // Comes before the render, so that timers set while the list mounts obey `pass`.
  jest.useFakeTimers();
  holds('Still up?');
  render(
    <MessageList
      chatId="chat"
      rowsOf={(messages) => messages.map((message) => ({ key: message.id, message, day: null }))}
      renderRow={({ message }) => <Text>{message.body}</Text>}
      beginning={null}
      end={null}
    />,
  );
  await pass(1);
}

test('a message that comes while its chat opens joins once the others are in place, and is in sight', async () => {
  await open();
  tellSizes();
  act(() => holds('Still up?', 'It snows'));
  expect(screen.getByText('Still up?')).toBeTruthy();
  expect(screen.queryByText('It snows')).toBeNull();

  tellSizes();
  await pass(1000);
  expect(screen.getByText('It snows')).toBeTruthy();
  expect(screen.queryByLabelText(/^Jump to latest/)).toBeNull();
});

test('what was written is there after a moment, also in a list that never says that it is in place', async () => {
  await open();
  act(() => holds('Still up?', 'It snows'));
  // No size has been told up to here, so the list had no layout by which to find its end.
  await pass(2100);
  tellSizes();
  await pass(1000);
  expect(screen.getByText('It snows')).toBeTruthy();
});
