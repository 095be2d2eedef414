/*
 * Tests how uploaded files, stickers and profile pictures are recognised, resized and served. The
 * tests talk to a started server as a signed-in visitor, and many pictures are made on the spot
 * with sharp. The sender helper sets up a visitor with a chat to upload to, and get fetches a file
 * with its type and bytes.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import type { Attachment, Message } from '@/core/records';
import { call, type SignedIn, signIn, start } from '../../test/visitors';

const FILM = readFileSync(path.join(__dirname, '../world/film.webm'));
const picture = (width: number, height: number) =>
  sharp({ create: { width, height, channels: 3, background: '#e2a00f' } });

/**
 * Starts the server before signing in, then uses the first chat in maya's list. The returned
 * helpers are tied to that chat.
 */
async function sender() {
  await start();
  const me = await signIn('maya');
  const chats = (await me.ask('GET', '/conversations')).json.conversations;
  const chat = `/conversations/${chats[0].id}`;
  return {
    me,
    upload: async (name: string, bytes: Uint8Array): Promise<Attachment> =>
      (await me.ask('POST', `${chat}/attachments?name=${encodeURIComponent(name)}`, bytes)).json.attachment,
    pathOf: ({ id }: Attachment, form: string) => `${chat}/attachments/${id}/${form}`,
  };
}

const get = async (me: SignedIn, path: string) => {
  const answer = await me.fetch(path);
  return { type: answer.headers.get('Content-Type'), answer, bytes: Buffer.from(await answer.arrayBuffer()) };
};

test('an upright photo from a phone is upright everywhere, and its preview small', async () => {
  const { me, upload, pathOf } = await sender();
  // Orientation 6 means the stored picture has to be turned by a quarter, so 2000 by 1500 pixels
  // must come out as 1500 by 2000.
  const lying = await picture(2000, 1500).withMetadata({ orientation: 6 }).jpeg().toBuffer();
  const photo = await upload('IMG_1.jpg', lying);
  expect(photo).toMatchObject({ kind: 'image', width: 1500, height: 2000 });
  // The preview is the upright picture at 0.4 of its size: 1500 by 2000 becomes 600 by 800.
  for (const [form, width, height] of [
    ['preview', 600, 800],
    ['full', 1500, 2000],
  ] as const) {
    const { type, bytes } = await get(me, pathOf(photo, form));
    // The form is compared along with the type so that a failure shows which one was wrong; the
    // tests below do the same with names.
    expect([form, type]).toEqual([form, 'image/webp']);
    expect(await sharp(bytes).metadata()).toMatchObject({ format: 'webp', width, height });
  }
});

test('a film tells its size and length, whatever it is made of', async () => {
  const { me, upload, pathOf } = await sender();
  const film = await upload('clip.webm', FILM);
  expect(film).toMatchObject({ kind: 'video', video: { width: 640, height: 360, durationMs: 7013 } });
  // A Range header includes its last byte while subarray leaves its end out, so 4-7 and (4, 8) are
  // the same four bytes.
  const part = await me.fetch(pathOf(film, 'video'), { Range: 'bytes=4-7' });
  expect([part.status, Buffer.from(await part.arrayBuffer())]).toEqual([206, FILM.subarray(4, 8)]);
});

test('what only pretends to be a picture or a film is a file, and a browser saves it instead of running it', async () => {
  const { me, upload, pathOf } = await sender();
  const page = new TextEncoder().encode('<script>alert(1)</script>');
  const drawing = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>');
  // Some names match their content and others claim to be a picture or a film; neither may change
  // the outcome. The last name has a quote, brackets and a line break, which would spoil a header
  // if they were written into it as they are.
  for (const [name, bytes] of [
    ['page.html', page],
    ['drawing.svg', drawing],
    ['no picture.jpg', page],
    ['no film.webm', page],
    ["it's (mine)\r\n.html", page],
  ] as const) {
    const file = await upload(name, bytes);
    expect([name, file.kind]).toEqual([name, 'file']);
    const { answer, type } = await get(me, pathOf(file, 'file'));
    // The name is equal on both sides, so this fails exactly when the type mentions html or svg.
    expect([name, type]).not.toEqual([name, expect.stringMatching(/html|svg/)]);
    // Only word characters, dots, hyphens and percent signs may follow the quotes, so anything
    // else in the name must arrive encoded.
    expect(answer.headers.get('Content-Disposition')).toMatch(/^attachment; filename\*=UTF-8''[\w.%-]+$/);
    expect(answer.headers.get('Content-Security-Policy')).toContain('sandbox');
  }
});

test('a photo becomes a small sticker without corners, the newest first', async () => {
  const { me } = await sender();
  const photo = await picture(900, 600).jpeg().toBuffer();
  const { sticker } = (await me.ask('POST', '/stickers', photo, 'image/jpeg')).json;
  expect((await me.ask('GET', '/stickers')).json.stickers[0]).toEqual(sticker);
  const { bytes } = await get(me, `/stickers/${sticker.id}/image`);
  const { data, info } = await sharp(bytes).raw().toBuffer({ resolveWithObject: true });
  // Raw pixels lie row by row, with opacity as the fourth byte of each. In a picture 320 wide with
  // 4 channels, (160, 100) is at (100 * 320 + 160) * 4 + 3 = 128643.
  const opacityAt = (x: number, y: number) => data[(y * info.width + x) * info.channels + 3];
  // 900 by 600 shrinks to a width of 320, and 600 * 320 / 900 gives 213 rounded. The corner must
  // be fully transparent and the middle fully opaque.
  expect([info.width, info.height, opacityAt(0, 0), opacityAt(160, 100)]).toEqual([320, 213, 0, 255]);
});

test("a small file that holds an enormous picture is nobody's picture", async () => {
  const { me } = await sender();
  // A single colour packs very well, so 16,000 by 16,000 pixels, 256 million in all, still make a
  // small file. The refusal must therefore come from the dimensions.
  const put = async (side: number) => {
    const flat = await picture(side, side).png().toBuffer();
    return (await me.ask('PUT', '/users/me/avatar', flat, 'image/png')).status;
  };
  expect([await put(512), await put(16_000)]).toEqual([200, 400]);
});

test('tests can seed messages with files', async () => {
  await start();
  const maya = await signIn('maya');
  // Each entry becomes one message, and the order matters because the kinds are compared in the
  // same order below.
  const files = [
    { photos: ['one.jpg', 'two.jpg'] },
    { film: 'clip.webm' },
    { voice: 3 },
    { file: ['a.html', '<b>'] },
  ];
  const messages = files.map((more) => ({ chat: 'maya+theo', from: 'theo', ...more }));
  await call('POST', '/_controls/seed', { messages });
  const chats = (await maya.ask('GET', '/conversations')).json.conversations;
  const { id } = chats.find(
    ({ partner }: { partner?: { username: string } }) => partner?.username === 'theo',
  );
  // A page of messages ends with the newest, so the last four are the seeded ones.
  const sent: Message[] = (await maya.ask('GET', `/conversations/${id}/messages`)).json.messages.slice(-4);
  expect(sent.map(({ attachments }) => attachments.map(({ kind }) => kind))).toEqual([
    ['image', 'image'],
    ['video'],
    ['file'],
    ['file'],
  ]);
  for (const { attachments } of sent) {
    for (const one of attachments) {
      // Images are fetched as previews, and the film, the voice message and the plain file in
      // their file form.
      const form = one.kind === 'image' ? 'preview' : 'file';
      const { answer } = await get(maya, `/conversations/${id}/attachments/${one.id}/${form}`);
      expect([one.name, answer.status]).toEqual([one.name, 200]);
    }
  }
});
