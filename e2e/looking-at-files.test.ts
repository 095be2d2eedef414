/*
 * Opens photos, voice notes, videos and files from a chat, and checks what they do to one another
 * and to the page around them. Most tests seed messages under a chat named after its two people,
 * then open it as the one who looks. State is read from names on the page: the counter tells that
 * the photo viewer is open, and a button that says Pause tells that a note is playing. `control`
 * can hold back or fail a file's request, and has to be told before the press that fetches it.
 */
import type { Locator, Page } from '@playwright/test';
import { button, expect, field, message, pair, restingPlace, type Seeded, test } from './test';

const counter = (page: Page) => page.getByText(/^\d+ of \d+$/);
/**
 * The same button is called Play while the note is silent, so counting these counts the notes that
 * play.
 */
const isPlaying = (page: Page) => button(page, 'Pause voice message');

/**
 * Moves in ten small steps with a short pause after each, so that the page sees a movement and not
 * one jump. From `[80, 400]` by 280 and 5, the first step goes to 108, 400.5 and the last to 360,
 * 405.
 */
async function drag(page: Page, [x, y]: [number, number], byX: number, byY: number) {
  await page.mouse.move(x, y);
  await page.mouse.down();
  for (let step = 1; step <= 10; step++) {
    await page.mouse.move(x + (byX * step) / 10, y + (byY * step) / 10);
    await page.waitForTimeout(16);
  }
  await page.mouse.up();
}

test('the photos of a chat are looked at one after another', async ({ as, control }) => {
  const chat = 'una+finn';
  const photos = { from: 'una', photos: ['1.jpg', '2.jpg', '3.jpg', '4.jpg', '5.jpg'] };
  const { chats } = await control<Seeded>('seed', {
    ...pair('una', 'finn'),
    messages: [
      { chat, photos: ['first.jpg'], minutesAgo: 60 },
      { chat, count: 40 },
      { chat, ...photos },
    ],
  });
  const page = await as('finn', { path: `/chat/${chats.chat}` });
  const tapped = button(page, 'Photo 3 of 5. Open');
  await tapped.click();
  // The button counts within its message, the viewer within the whole chat: `first.jpg` is older,
  // so the third of five is the fourth of six.
  await expect(counter(page)).toHaveText('4 of 6');
  await expect(page.getByRole('img', { name: '3.jpg' })).toBeVisible();

  await page.keyboard.press('ArrowRight');
  await expect(counter(page)).toHaveText('5 of 6');
  // Caught while it still glides, it would go on by two.
  await restingPlace(page.getByRole('img', { name: '4.jpg' }));
  // A drag to the right goes back by one.
  await drag(page, [80, 400], 280, 5);
  await expect(counter(page)).toHaveText('4 of 6');
  await button(page, 'Photo 6 of 6').click();
  await expect(counter(page)).toHaveText('6 of 6');

  // Zoomed, a drag moves the photo, and not the page.
  const photo = page.getByRole('img', { name: '5.jpg' });
  await restingPlace(photo);
  // Taken once the photo rests, as the measure for both zoom checks: a width of 390 would have to
  // become 975, and then 390 again.
  const { width = 0 } = (await photo.boundingBox()) ?? {};
  await page.mouse.dblclick(195, 400);
  await expect.poll(async () => (await photo.boundingBox())?.width).toBeCloseTo(width * 2.5);
  // The same drag turned the page above, when the photo wasn't zoomed.
  await drag(page, [80, 400], 280, 5);
  await expect(counter(page)).toHaveText('6 of 6');
  // As far as there is more of it.
  await drag(page, [195, 300], 0, 300);
  expect((await photo.boundingBox())?.y).toBeLessThan(-300);
  await page.mouse.dblclick(195, 400);
  await expect.poll(async () => (await photo.boundingBox())?.width).toBeCloseTo(width);

  // Too short a pull to close the viewer. The longer one below does close it.
  await drag(page, [195, 400], 0, 60);
  await expect(counter(page)).toBeVisible();
  await drag(page, [195, 400], 0, 300);
  await expect(counter(page)).toBeHidden();
  // Focus goes back to the photo that was tapped, though another was looked at last.
  await expect(tapped).toBeFocused();

  // What is written after a look belongs to the chat. On the photo, its first space would open that again.
  await tapped.click();
  await expect(counter(page)).toBeVisible();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Escape');
  await expect(counter(page)).toBeHidden();
  await page.keyboard.type('so pretty');
  await expect(field(page)).toHaveValue('so pretty');

  await tapped.click();
  await button(page, 'Photo 1 of 6').click();
  await button(page, 'Show in chat').click();
  await expect(counter(page)).toBeHidden();
  // Sixty minutes and more than forty messages back, so the chat has to scroll to it.
  await expect(button(page, 'Photo: first.jpg. Open')).toBeInViewport();
});

test('the browser’s back button closes a photo and the camera before it leaves the chat', async ({
  as,
  control,
}) => {
  await control('seed', {
    ...pair('wyn', 'ines'),
    messages: [{ chat: 'wyn+ines', from: 'wyn', photos: ['boat.jpg'] }],
  });
  const page = await as('ines');
  await button(page, /^wyn,/).click();
  await button(page, 'Photo: boat.jpg. Open').click();
  const viewer = page.getByRole('dialog', { name: 'Photos' });
  await expect(viewer).toBeVisible();
  // It waits for another page, which doesn't come.
  page.goBack().catch(() => {});
  await expect(viewer).toBeHidden();

  await button(page, 'Add photos or files').click();
  await button(page, 'Camera').click();
  const camera = page.getByRole('dialog', { name: 'Camera' });
  await expect(camera).toBeVisible();
  page.goBack().catch(() => {});
  await expect(camera).toBeHidden();
  // Two steps back have closed two things, and the chat is still there. Only the third leaves it.
  await expect(page).toHaveURL(/\/chat\//);
  // From outside, it could come while the browser still gives up the step before.
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL(/\/chats$/);
});

test('a photo leaves my call in reach, and closes when it is deleted', async ({ as, control }) => {
  const { chats } = await control<Seeded>('seed', {
    ...pair('zora', 'yann'),
    messages: [{ chat: 'zora+yann', from: 'zora', body: 'Oops', photos: ['oops.jpg'] }],
  });
  const path = `/chat/${chats.chat}`;
  const [zora, yann] = [await as('zora', { path }), await as('yann', { path })];
  await button(zora, 'Voice call').click();
  await button(yann, 'Answer').click();
  // A running clock means that the call is connected. Only then do both go back to the chat, with
  // the call still on.
  await expect(yann.getByText(/^0:\d\d$/)).toBeVisible();
  await Promise.all([zora.goBack(), yann.goBack()]);
  await button(yann, 'Photo: oops.jpg. Open').click();
  await expect(yann.getByRole('dialog', { name: 'Photos' })).toBeVisible();
  // A click fails when something else lies over the button, so this one shows that the open photo
  // leaves the call's controls free.
  await button(yann, 'Mute microphone').click();
  await expect(button(yann, 'Unmute microphone')).toBeVisible();
  await message(zora, 'Oops').click({ button: 'right' });
  await button(zora, 'Delete').click();
  // The second press confirms the first.
  await button(zora, 'Delete').click();
  await expect(yann.getByRole('dialog', { name: 'Photos' })).toBeHidden();
  await expect(message(yann, 'Message deleted')).toBeVisible();
});

test('one voice note plays at a time', async ({ as, control }) => {
  const chat = 'otis+vera';
  const { chats } = await control<Seeded>('seed', {
    ...pair('otis', 'vera'),
    messages: [
      { chat, voice: 61 },
      { chat, voice: 62 },
      { chat, voice: 63 },
    ],
  });
  const page = await as('vera', { path: `/chat/${chats.chat}` });
  const play = (length: string) => button(page, `Play voice message, ${length}`);

  // Of two that load at once, the one tapped last is heard.
  await control('answer', {
    method: 'GET',
    path: '/conversations/*/attachments/*/file',
    times: 2,
    hold: 'notes',
  });
  await play('1:01').click();
  await play('1:02').click();
  // The second tap has already made the first note give up loading.
  await expect(button(page, 'Loading voice message')).toHaveCount(1);
  await control('release', { hold: 'notes' });
  await expect(isPlaying(page)).toHaveCount(1);
  await expect(play('1:01')).toBeVisible();
  // Its button now says Pause, so there is none left that says Play.
  await expect(play('1:02')).toBeHidden();

  // Counted from 0, so this is the second note, the one that plays.
  const place = page.getByRole('slider', { name: 'Voice message position' }).nth(1);
  await place.focus();
  await page.keyboard.press('ArrowRight');
  // A range, because the note plays on between the key press and the check.
  await expect(place).toHaveAttribute('aria-valuetext', /^0:0[6-9] of 1:02$/);

  await play('1:03').click();
  await expect(play('1:02')).toBeVisible();
  await expect(isPlaying(page)).toHaveCount(1);

  // A note that can't be had says so, and can be tried again.
  await control('seed', { messages: [{ chat, voice: 64 }] });
  await page.reload();
  // Fails the first try alone: the press after it gets the file and plays.
  await control('answer', { method: 'GET', path: '/conversations/*/attachments/*/file', status: 404 });
  await play('1:04').click();
  await button(page, /^Can't play voice message, 1:04/).click();
  await expect(isPlaying(page)).toBeVisible();
});

test('a voice note plays on while its row is scrolled away, until its chat is left', async ({
  as,
  control,
}) => {
  const chat = 'emil+jana';
  await control('seed', {
    ...pair('emil', 'jana'),
    messages: [
      { chat, voice: 64, minutesAgo: 60 },
      { chat, count: 59 },
    ],
  });
  const page = await as('jana');
  const open = () => page.getByRole('button', { name: /^emil, / }).click();
  // The wheel acts on what lies under the pointer, hence the hover. It's turned again and again
  // until the thing shows, as one turn may not reach it; a negative `by` goes up.
  const scrollTo = async (thing: Locator, by: number) => {
    await page.getByTestId('messages').hover();
    await expect(async () => {
      await page.mouse.wheel(0, by);
      await expect(thing).toBeInViewport({ timeout: 200 });
    }).toPass();
  };
  await open();
  await scrollTo(button(page, 'Play voice message, 1:04'), -600);
  await button(page, 'Play voice message, 1:04').click();
  await scrollTo(message(page, 'Message 59'), 900);
  await expect(isPlaying(page)).not.toBeInViewport();
  // Back at its row, the note still offers Pause, so it played on while it couldn't be seen.
  await scrollTo(isPlaying(page), -900);

  await button(page, 'Back').click();
  await open();
  // Play instead of Pause: leaving the chat has stopped it.
  await scrollTo(button(page, 'Play voice message, 1:04'), -600);
});

test('a video plays above the chat, and pauses a voice note', async ({ as, control }) => {
  const chat = 'ruth+karl';
  const { chats } = await control<Seeded>('seed', {
    ...pair('ruth', 'karl'),
    messages: [
      { chat, voice: 60 },
      { chat, film: 'waves.webm' },
    ],
  });
  const page = await as('karl', { path: `/chat/${chats.chat}` });
  await button(page, 'Play voice message, 1:00').click();
  await expect(isPlaying(page)).toBeVisible();
  await button(page, 'Video, 0:07. Play').click();
  const video = page.locator('video');
  // The place in the film moves past 0 only when it really plays, which a visible player alone
  // wouldn't show.
  await expect.poll(() => video.evaluate((film: HTMLVideoElement) => film.currentTime)).toBeGreaterThan(0);
  await button(page, 'Close video').click();
  await expect(video).toBeHidden();
  // The note was paused for the video, and doesn't start again by itself when that closes.
  await expect(button(page, 'Play voice message, 1:00')).toBeVisible();
});

test('files are saved under a safe name and never opened', async ({ as, control }) => {
  const chat = 'lars+greta';
  const { chats } = await control<Seeded>('seed', {
    ...pair('lars', 'greta'),
    messages: [
      { chat, file: ['..', 'dots'] },
      { chat, file: ['page.html', '<script>document.title = "run"</script>'] },
      { chat, file: ['gone.txt', 'gone'] },
      { chat, photos: ['IMG_2001.HEIC'] },
    ],
  });
  const page = await as('greta', { path: `/chat/${chats.chat}` });
  const savedBy = async (name: string | RegExp) => {
    // The wait begins before the click and is awaited after it; begun later, it could miss the
    // download. A file that opened in the page instead would bring no download, and the test would
    // fail here.
    const saved = page.waitForEvent('download');
    await button(page, name).click();
    return (await saved).suggestedFilename();
  };
  // A name of nothing but dots isn't kept, while an ordinary one like `page.html` is.
  expect(await savedBy(/^File \.\., /)).toBe('file');
  expect(await savedBy(/^File page\.html, /)).toBe('page.html');
  await button(page, 'Photo: IMG_2001.HEIC. Open').click();
  // The photo is saved as WebP, so its ending changes with it and the rest of the name stays.
  expect(await savedBy('Save photo')).toBe('IMG_2001.webp');

  // The viewer has to close first, as the next file is pressed in the chat behind it.
  await page.keyboard.press('Escape');
  await control('answer', { method: 'GET', path: '/conversations/*/attachments/*/file', status: 500 });
  await button(page, /^File gone\.txt, /).click();
  await expect(page.getByText("Couldn't get the file")).toBeVisible();
});

test('a picture is fetched once, however often it is drawn', async ({ as, control, calls }) => {
  const chat = 'nils+olga';
  await control('seed', {
    ...pair('nils', 'olga'),
    messages: [{ chat, photos: ['1.jpg', '2.jpg'] }],
  });
  const page = await as('olga');
  const previews = await calls(/\/preview$/);
  for (let visit = 0; visit < 3; visit++) {
    await page.getByRole('button', { name: /^nils, / }).click();
    // Waits until both pictures are drawn, so that each visit really needs them.
    await expect(page.getByTestId('messages').locator('img')).toHaveCount(2);
    await button(page, 'Back').click();
  }
  // Three visits draw two pictures each, six in all, from two requests.
  expect(await previews()).toHaveLength(2);
});

test('in voice, what mutes and ends it lies beside a video’s own buttons', async ({ as, control }) => {
  const { constellations } = await control<{ constellations: string[] }>('seed', {
    ...pair('wanda', 'xeno'),
    constellations: [{ name: 'Harbour', owner: 'wanda', template: 'friends' }],
    messages: [{ chat: 'wanda+xeno', from: 'xeno', film: 'waves.webm' }],
  });
  const page = await as('wanda', { wide: true, path: `/constellations/${constellations[0]}` });
  await button(page, /^Campfire, voice/).click();
  await button(page, 'Join voice').click();
  // Leave is offered once wanda is in voice. Moving on sooner could open the video without the
  // call's buttons.
  await button(page, /^Leave/).waitFor();
  await button(page, 'general').click();
  await button(page, /^Quivel home/).click({ button: 'right' });
  await button(page, /^xeno/).click();
  await button(page, 'Video, 0:07. Play').click();
  const player = page.getByRole('dialog', { name: 'Video', exact: true });
  // A trial click checks that the button can be pressed and isn't covered, but doesn't press it.
  // So neither button may lie over the other, and the video is still open for the second check.
  await player.getByRole('button', { name: 'Mute microphone' }).click({ trial: true });
  await player.getByRole('button', { name: 'Close video' }).click({ trial: true });
});
