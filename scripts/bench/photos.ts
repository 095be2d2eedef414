/*
 * Compares a chat of few photos with one of many, to show whether the cost grows with their
 * number. Each chat gets a page of its own and goes through the same steps: opening, scrolling,
 * the viewer, turning its pages, and opening the chat again. The steps depend on each other, as
 * each begins where the one before left the page. Their medians are collected in pairs and printed
 * together at the end.
 */
import { type Bench, say } from './app';
import { lateFrames, medianOf } from './measuring';

/**
 * The order of the keys decides the place in each pair: Few is 0 and Many is 1.
 */
const PHOTOS = { Few: 100, Many: 2000 };

/** A chat of nothing but photos, and the viewer over it. */
export async function measurePhotos({ control, newPage }: Bench) {
  const names = Object.keys(PHOTOS) as (keyof typeof PHOTOS)[];
  await control('seed', {
    people: names.map((name) => ({ username: name.toLowerCase(), displayName: name })),
    friendships: names.map((name) => ['reader', name.toLowerCase()]),
    chats: names.map((name) => ({ key: name, members: ['reader', name.toLowerCase()] })),
    messages: names.map((chat) => ({ chat, count: PHOTOS[chat], photos: ['photo.jpg'] })),
  });
  const times = { chat: [0, 0], late: [0, 0], viewer: [0, 0], turning: [0, 0] };
  for (const [at, name] of names.entries()) {
    // One page of messages then holds the whole chat, so all its photos are there from the first
    // opening.
    await control('set', { pageSize: PHOTOS[name] });
    const page = await newPage();
    /** Presses something, and waits until something else can be seen. */
    const open = (pressed: string, seen: string) =>
      page.evaluate(
        async ([pressed, seen]) => {
          // Takes the last match in the document, so with several photos it is the one furthest
          // down.
          const find = (label: string) => [...document.querySelectorAll<HTMLElement>(label)].at(-1);
          const start = performance.now();
          find(pressed)?.click();
          while (!find(seen)?.checkVisibility({ opacityProperty: true })) {
            await new Promise(requestAnimationFrame);
          }
          return performance.now() - start;
        },
        [pressed, seen] as const,
      );
    const [row, photo, close] = [
      `[aria-label^="${name}, "]`,
      '[aria-label^="Photo: "]',
      '[aria-label="Close"]',
    ];
    await page.goto('/');
    await page.locator(row).waitFor();
    // Not timed: the first opening also fetches the messages.
    await open(row, photo);
    // A share of 40 frames, as 10,000 px go by in steps of 250: one late frame is 0.025, or 2.5 %.
    // Each of the three scrolls goes on where the last one stopped.
    times.late[at] = await medianOf(3, () => lateFrames(page, 10_000, photo));
    times.viewer[at] = await medianOf(5, async () => {
      const taken = await open(photo, close);
      await page.keyboard.press('Escape');
      await page.locator(close).waitFor({ state: 'detached' });
      return taken;
    });
    // Stays open for all nine turns, so opening it isn't counted in them.
    await open(photo, close);
    times.turning[at] = await medianOf(9, async () => {
      // This clock runs outside the page, so the time includes the way to the browser and back.
      const before = performance.now();
      await page.keyboard.press('ArrowLeft');
      await page.evaluate(() => new Promise(requestAnimationFrame));
      return performance.now() - before;
    });
    await page.keyboard.press('Escape');
    await page.locator(close).waitFor({ state: 'detached' });
    // Needs the viewer closed and the chat open. Going back isn't timed, and each run ends in the
    // chat again, ready for the next.
    times.chat[at] = await medianOf(5, async () => {
      await page.goBack();
      await page.locator(photo).first().waitFor({ state: 'detached' });
      return open(row, photo);
    });
    await page.context().close();
  }
  const compare = (figure: string, [few = 0, many = 0]: number[], unit = 'ms', aim = '') =>
    say(figure, `${Math.round(few)}, ${Math.round(many)} ${unit}`, aim);
  compare('Opening a chat of 100 photos, and of 2,000', times.chat, 'ms', 'about the same');
  compare(
    'Frames over 34 ms in a fast scroll through them',
    times.late.map((part) => part * 100),
    '%',
  );
  compare('Opening the viewer there', times.viewer, 'ms', 'about the same');
  compare('Turning a page in it', times.turning, 'ms', 'about the same');
}
