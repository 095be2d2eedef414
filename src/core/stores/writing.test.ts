/*
 * Checks what a chat's input holds as edits and replies are begun over each other and ended again.
 * What is interrupted lies beneath, and `endWriting` or `cancelPurpose` brings it back, the latest
 * first. The last tests cover when writing holds back a restart, and the limit on length.
 */
import { message } from '../../../test/records';
import { mayRestart } from '../keepRunning';
import {
  cancelPurpose,
  changeWriting,
  endWriting,
  insertText,
  returnEdit,
  startEdit,
  startReply,
  useWriting,
  writeText,
  writingIn,
} from './writing';

const mine = message({ id: 'mine', body: 'Old words' });
const other = message({ id: 'other', body: 'Other words' });
const theirs = message({ id: 'theirs', body: 'Well?' });

// The store outlives each test, so it's replaced as a whole: merging in an empty object would keep
// the chats of the test before.
beforeEach(() => useWriting.setState({}, true));

test('an edit gives back what was being written, however it ends', () => {
  for (const end of [cancelPurpose, endWriting, (chat: string) => startReply(chat, theirs)]) {
    writeText('chat', 'Unfinished');
    startEdit('chat', mine);
    // Nothing was changed in the first edit, so it isn't kept: a single `end` leads back to
    // 'Unfinished', not to 'Old words'.
    startEdit('chat', other);
    expect(writingIn('chat')).toMatchObject({ text: 'Other words', editing: other });
    end('chat');
    expect(writingIn('chat')).toMatchObject({ text: 'Unfinished', editing: undefined });
  }
});

test('an edit with changes waits until what was begun over it is done', () => {
  const begin = [() => startReply('chat', theirs), () => startEdit('chat', other)];
  for (const start of begin) {
    for (const end of [cancelPurpose, endWriting]) {
      writeText('chat', 'Unfinished');
      startEdit('chat', mine);
      writeText('chat', 'New words');
      // Choosing the message that is being edited already must not put its old body over the new
      // words.
      startEdit('chat', mine);
      expect(writingIn('chat').text).toBe('New words');
      start();
      expect(writingIn('chat').editing).not.toBe(mine);
      end('chat');
      expect(writingIn('chat')).toMatchObject({ text: 'New words', editing: mine });
      end('chat');
      expect(writingIn('chat')).toMatchObject({ text: 'Unfinished', editing: undefined });
    }
  }
});

test('an edit that was left for an answer goes on once it’s chosen again, and gives all back in turn', () => {
  writeText('chat', 'Unfinished');
  startEdit('chat', mine);
  writeText('chat', 'New words');
  startReply('chat', theirs);
  writeText('chat', 'An answer');
  startEdit('chat', other);
  writeText('chat', 'Others');
  startEdit('chat', mine);
  const texts = [];
  // Takes down the pile from the top: each round notes the text, then ends it to uncover the next.
  // The first edit was begun before the answer but comes out first, and only once, since choosing
  // it again moved it up.
  for (; writingIn('chat').text; endWriting('chat')) texts.push(writingIn('chat').text);
  expect(texts).toEqual(['New words', 'Others', 'An answer', 'Unfinished']);
});

test('a refused edit comes back before whatever was begun meanwhile, and loses nothing of that', () => {
  startReply('chat', theirs);
  writeText('chat', 'An answer');
  // Nothing was being edited here: the edit is put on top with the words that were refused, and
  // the reply waits beneath with its text.
  returnEdit('chat', mine, 'Better words');
  expect(writingIn('chat')).toMatchObject({ text: 'Better words', editing: mine, reply: undefined });
  endWriting('chat');
  expect(writingIn('chat')).toMatchObject({ text: 'An answer', reply: theirs });
});

test('a chat with nothing in it is forgotten, and no longer holds an update back', () => {
  writeText('chat', 'Hm');
  // A reply counts as something begun even without text, so this chat needs its own end before the
  // store is empty.
  startReply('elsewhere', theirs);
  expect(mayRestart()).toBe(false);
  endWriting('chat');
  cancelPurpose('elsewhere');
  expect(useWriting.getState()).toEqual({});
  expect(mayRestart()).toBe(true);
});

test('a message that waits for its day holds an update back only while it’s changed', () => {
  const item = { id: 'later', body: 'Cake', sendAt: '2100-01-01T00:00:00.000Z', failed: null };
  // The same item with and without `edited` shows that waiting alone doesn't hold back a restart.
  changeWriting('chat', (now) => ({ ...now, scheduled: [{ ...item, edited: 'Pie' }] }));
  expect(mayRestart()).toBe(false);
  changeWriting('chat', (now) => ({ ...now, scheduled: [item] }));
  expect(mayRestart()).toBe(true);
});

test('an insertion that would make the text too long is dropped', () => {
  writeText('chat', 'a'.repeat(3999), { start: 10, end: 10 });
  // The emoji counts as 2 in a string's length, so 3999 would become 4001. The length staying at
  // 3999 shows that no half of it was put in.
  insertText('chat', '🎉');
  expect(writingIn('chat').text).toHaveLength(3999);
});
