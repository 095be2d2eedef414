/*
 * Serves the player page with its settings written into it, the one film that the service holds
 * itself, and drawn pictures for video titles. All of it is read or drawn anew for each request,
 * and none of these routes asks who is signed in.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Family } from '../../server/frame';
import { scene } from '../../world/drawings';
import { VIDEOS } from '../videos';

const PLAYER = join(__dirname, '../player');

/** The page that plays the videos which people watch together, and the pictures of those videos. */
export const player: Family = (app, { settings }) => {
  app.get('/watch/player', async (c) => {
    const page = await readFile(join(PLAYER, 'player.html'), 'utf8');
    // With `<` escaped, no title can open or close a tag in the page; a script reads the same
    // character back.
    const given = JSON.stringify({ behavior: settings.player, videos: VIDEOS }).replaceAll('<', '\\u003c');
    return c.html(page.replace('/* SETTINGS */ {}', () => given));
  });

  app.get('/watch/player/clock.webm', async (c) => {
    const film = await readFile(join(PLAYER, 'clock.webm'));
    // Without parts of it, browsers can't skip.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('Range') ?? '') ?? [];
    // Both ends are inclusive and kept within the film: for 1000 bytes, `bytes=900-` gives 900 to
    // 999, a length of 100.
    const start = Math.min(Number(from ?? 0), film.length - 1);
    const end = to ? Math.min(Number(to), film.length - 1) : film.length - 1;
    return c.body(film.subarray(start, end + 1), from ? 206 : 200, {
      'Content-Type': 'video/webm',
      'Accept-Ranges': 'bytes',
      'Content-Length': String(end + 1 - start),
      ...(from && { 'Content-Range': `bytes ${start}-${end}/${film.length}` }),
    });
  });

  app.get('/watch/player/pictures/:name', (c) => {
    const { type, bytes } = scene(c.req.param('name'), 480, 270);
    return c.body(new Uint8Array(bytes), 200, { 'Content-Type': type, 'Cache-Control': 'max-age=86400' });
  });
};
