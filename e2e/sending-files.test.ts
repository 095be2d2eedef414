/*
 * Sends photos, files, camera shots and voice notes through the real page, and checks both what
 * the sender sees and what arrives. Files go in through `pick` and wait in the tray until they are
 * sent; recordings are followed by the time in their label. Tests that need two people or a chat
 * of their own seed them first and open the pages at that chat, while the rest sign in as maya.
 * Files are made in memory, so names and types are chosen freely.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { button, expect, field, pair, type Seeded, test } from './test';

const tray = (page: Page) => page.getByRole('list', { name: 'Photos and files to send' });
const microphone = (page: Page) => button(page, /^Record a voice message/);
/**
 * The label ends in the time that has run, so waiting for `0:01` at its end means that a second
 * has been recorded.
 */
const recording = (page: Page) => page.getByLabel(/^Recording a voice message, /);

const photo = { name: 'sea.png', mimeType: 'image/png', buffer: readFileSync('assets/icon.png') };
const text = { name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Hello') };

/**
 * Goes through the menu as a person would. The wait for the file chooser begins before the press
 * that opens it, and is awaited after, since the event could otherwise pass unheard. Picking again
 * adds to the tray and replaces nothing.
 */
async function pick(page: Page, from: 'Photos & videos' | 'File', ...files: (typeof photo)[]) {
  await button(page, 'Add photos or files').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, from).click();
  await (await chooser).setFiles(files);
}

test('a photo and a file go to a friend with a text', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('amir', 'bela'));
  const path = `/chat/${chats.chat}`;
  const [amir, bela] = [await as('amir', { path }), await as('bela', { path })];

  await pick(amir, 'Photos & videos', photo);
  await pick(amir, 'File', text);
  await expect(tray(amir).getByRole('listitem')).toHaveCount(2);
  await field(amir).fill('Look');
  await button(amir, 'Send').click();
  await expect(tray(amir)).toBeHidden();
  // The file must stand in the same message as the text, on the sender's page as well as the
  // friend's.
  for (const page of [amir, bela]) {
    await expect(page.getByRole('group', { name: /Look/ })).toContainText('notes.txt');
  }
});

test('a photo goes without the place and the device that it was taken with', async ({
  as,
  control,
  baseURL,
}) => {
  const maya = await as('maya');
  await button(maya, /^Kofi Mensah/).click();
  // The icon has to become a JPEG that carries a maker and a latitude, so that there is something
  // to be taken out.
  const buffer = await sharp(photo.buffer)
    .jpeg()
    .withExif({ IFD0: { Make: 'Lumina' }, IFD3: { GPSLatitude: '48/1 51/1 30/1' } })
    .toBuffer();
  const uploaded = maya.waitForResponse('**/attachments?*');
  await pick(maya, 'Photos & videos', { name: 'sea.jpg', mimeType: 'image/jpeg', buffer });
  const answer = await uploaded;
  const { token } = await control<{ token: string }>('session', { username: 'maya' });
  // The address of the upload, without its query, is also where the file is found: the
  // attachment's id and `/file` are added to it.
  const { pathname } = new URL(answer.url());
  const file = await fetch(`${baseURL}${pathname}/${(await answer.json()).attachment.id}/file`, {
    headers: { Authorization: `Bearer ${token}` },
  });
  const { format, width, exif } = await sharp(await file.arrayBuffer()).metadata();
  // No EXIF may be left, while format and width show that a real picture came back and not an
  // empty answer.
  expect([format, width, exif]).toEqual(['jpeg', 1024, undefined]);
});

test("a computer's camera takes a photo or a video", async ({ as }) => {
  const maya = await as('maya', { wide: true });
  await button(maya, /^Kofi Mensah/).click();
  const openCamera = async () => {
    await button(maya, 'Add photos or files').click();
    await button(maya, 'Camera').click();
    // A video's width is 0 until the camera's picture has come, and a photo taken before that
    // would have nothing in it.
    await expect(maya.locator('dialog video')).not.toHaveJSProperty('videoWidth', 0);
  };
  await openCamera();
  await button(maya, 'Take photo').click();
  await expect(tray(maya).getByLabel('Photo 1.jpg', { exact: true })).toBeVisible();
  await openCamera();
  await button(maya, 'Record video').click();
  await expect(button(maya, 'Take photo')).toBeHidden();
  // Gives the clip some length before it is stopped; the message later shows its duration as `0:0`
  // and one more digit.
  await maya.waitForTimeout(1500);
  await button(maya, 'Stop').click();
  await expect(tray(maya).getByLabel(/^Video 1\.(mp4|webm)$/)).toBeVisible();
  // The keyboard is no longer at the button that led to the camera.
  await expect(field(maya)).toBeFocused();
  await maya.keyboard.press('Enter');
  await expect(maya.getByRole('button', { name: /^Video, 0:0\d/ })).toBeVisible();
});

test('what was uploaded is still there after a restart', async ({ as }) => {
  const maya = await as('maya');
  await button(maya, /^Kofi Mensah/).click();
  await pick(maya, 'Photos & videos', photo);
  // The reload has to wait until the finished upload is noted in local storage. Earlier than that,
  // the test would be about an upload that was interrupted.
  await maya.waitForFunction(() =>
    Object.values(localStorage).some((kept) => kept.includes('"attachment":')),
  );
  await maya.reload();
  await expect(tray(maya).getByRole('listitem')).toHaveCount(1);
  await expect(tray(maya).locator('img')).toHaveJSProperty('complete', true);
  await button(maya, 'Send').click();
  await expect(maya.getByRole('button', { name: 'Photo: sea.png. Open' })).toBeVisible();
});

test('an upload that still runs or is cut off costs nothing that was written', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('carl', 'dora'));
  const carl = await as('carl', { path: `/chat/${chats.chat}` });
  // Does nothing until the upload begins; the route then puts in its place a function that breaks
  // off that very request.
  let cutOff = () => {};
  await carl.route(
    '**/attachments?*',
    (upload) => {
      // The request is neither passed on nor answered here, so the upload hangs until `cutOff` is
      // called. As the route holds for one request, the second try further down goes through.
      cutOff = () => upload.abort('connectionreset');
    },
    { times: 1 },
  );
  await pick(carl, 'File', text);
  await field(carl).fill('Here it is');
  await button(carl, 'Send').click();
  await expect(carl.getByText('Still uploading')).toBeVisible();
  await button(carl, 'OK').click();
  await expect(field(carl)).toHaveValue('Here it is');

  // It goes on while another chat is looked into.
  await button(carl, 'Back').click();
  await button(carl, /^dora/).click();
  await expect(tray(carl).getByLabel('notes.txt, uploading')).toBeVisible();
  cutOff();
  await expect(tray(carl).getByLabel(/^notes.txt. Can't reach Quivel/)).toBeVisible();
  await expect(field(carl)).toHaveValue('Here it is');

  await button(carl, 'Remove notes.txt').click();
  await pick(carl, 'File', text);
  // While it runs, the label reads 'notes.txt, uploading', so the exact name means that the upload
  // is done.
  await expect(tray(carl).getByLabel('notes.txt', { exact: true })).toBeVisible();
  await button(carl, 'Send').click();
  await expect(carl.getByRole('group', { name: /Here it is/ })).toContainText('notes.txt');
});

test('pasted and dropped files count as picked, but a paste with text in it is text', async ({ as }) => {
  const maya = await as('maya', { wide: true });
  await button(maya, /^Sam Okafor/).click();
  /** As a browser hands files over. */
  const give = (to: string, event: 'paste' | 'drop', words = '') =>
    maya
      .locator(to)
      .last()
      .evaluate(
        (element, { event, words }) => {
          const data = new DataTransfer();
          data.items.add(new File(['Hello'], `${event}.txt`, { type: 'text/plain' }));
          if (words) data.setData('text/plain', words);
          // Without `cancelable`, `preventDefault` would have no effect and the answer would be
          // false each time. Each kind of event reads its own one of the two data fields.
          const about = { bubbles: true, cancelable: true, clipboardData: data, dataTransfer: data };
          const given = event === 'paste' ? new ClipboardEvent(event, about) : new DragEvent(event, about);
          element.dispatchEvent(given);
          return given.defaultPrevented;
        },
        { event, words },
      );
  expect(await give('textarea', 'paste', 'Words')).toBe(false);
  expect(await give('textarea', 'paste')).toBe(true);
  expect(await give('textarea', 'drop')).toBe(true);
  // Beside the chat it is kept from taking the page's place.
  expect(await give('body', 'drop')).toBe(true);
  // Of the four events two count: the paste without words and the drop on the text field. The
  // paste with words and the drop beside the chat add nothing.
  await expect(tray(maya).getByRole('listitem')).toHaveCount(2);
});

test('a voice note is held and sent, slid away, and recorded hands-free by key', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', pair('enno', 'fina'));
  const path = `/chat/${chats.chat}`;
  const [enno, fina] = [await as('enno', { path }), await as('fina', { path })];
  // Counted on the friend's page, so a note counts once it has arrived. Text messages have such a
  // name too, which is why 'Heard?' makes it four.
  const notes = fina.getByRole('group', { name: /^enno: / });
  // Leaves the mouse button down on purpose: the caller decides whether to let go there, which
  // sends, or to slide away first, which cancels.
  const hold = async () => {
    await microphone(enno).hover();
    await enno.mouse.down();
    await expect(recording(enno)).toHaveAccessibleName(/0:01$/);
  };

  await hold();
  await enno.mouse.up();
  await expect(notes).toHaveCount(1);

  await hold();
  await enno.mouse.move(200, 800, { steps: 5 });
  await expect(enno.getByText('Let go to cancel')).toBeVisible();
  await enno.mouse.up();
  await expect(recording(enno)).toBeHidden();

  await microphone(enno).press('Enter');
  await button(enno, 'Delete recording').press('Enter');
  await expect(microphone(enno)).toBeFocused();
  await microphone(enno).press('Enter');
  await expect(recording(enno)).toHaveAccessibleName(/0:01$/);
  await enno.keyboard.press('Enter');
  // Two, not more: neither the note that was slid away nor the one deleted by key has been sent.
  await expect(notes).toHaveCount(2);
  await expect(microphone(enno)).toBeFocused();

  // Tapped twice, a send button doesn't begin a recording with the second tap.
  await microphone(enno).click();
  await expect(recording(enno)).toHaveAccessibleName(/0:01$/);
  await button(enno, 'Send voice message').dblclick();
  await expect(notes).toHaveCount(3);
  await expect(recording(enno)).toBeHidden();
  await field(enno).fill('Heard?');
  await button(enno, 'Send').dblclick();
  await expect(notes).toHaveCount(4);
  await expect(recording(enno)).toBeHidden();
});

test('a recording waits in its chat when another one opens, or one goes back', async ({ as, control }) => {
  // Each chat's key is its name, so its id is found as `chats.Choir`.
  const { chats } = await control<{ chats: Record<string, string> }>('seed', {
    people: [{ username: 'gwen' }],
    chats: ['Choir', 'Band'].map((name) => ({ key: name, name, members: ['gwen'] })),
  });
  const gwen = await as('gwen', { path: `/chat/${chats.Choir}`, wide: true });
  const record = async () => {
    await microphone(gwen).press('Enter');
    await expect(recording(gwen)).toHaveAccessibleName(/0:01$/);
  };
  const note = gwen.getByText(/^Voice message not sent/);
  const open = (name: string) =>
    button(gwen, RegExp(`^${name}`))
      .first()
      .click();
  await record();
  await open('Band');
  // Band must be open before the note is looked for, or its absence could be seen too early.
  await expect(field(gwen)).toHaveAccessibleName('Message Band');
  await expect(note).toBeHidden();
  await open('Choir');
  await expect(note).toBeVisible();
  // Cleared away so that the note seen at the end can't be this one.
  await button(gwen, 'Delete voice message').click();

  // In a narrow window the chat is left by the Back button, which is the second way to go away
  // from a recording.
  await gwen.setViewportSize({ width: 390, height: 844 });
  await record();
  await button(gwen, 'Back').click();
  await open('Choir');
  await expect(note).toBeVisible();
});
