/*
 * Serves lists of GIFs and their pictures from the GIFs in the service's state, with both list
 * routes sharing gifPage for filtering and paging.
 */
import type { Context } from 'hono';
import { type Family, signedIn } from '../../server/frame';
import { refuse } from '../../server/http';
import { sendKept } from '../../server/pictures';
import { gifPicture } from '../../world/drawings';

/** GIFs are drawn here, and served where a browser build without another address looks for them. */
export const gifs: Family = (app, service) => {
  const { state, settings } = service;

  const gifPage = (c: Context, wanted: string) => {
    signedIn(c, service);
    // The wanted text must arrive in lower case, since only the title is lowered here.
    const found = state.gifs.filter(({ title }) => title.toLowerCase().includes(wanted));
    const offset = Number(c.req.query('offset') ?? 0);
    // With 50 matches and pages of 20, offset 0 gives 20 as next, while offset 40 ends at 60 and
    // gives null.
    const end = offset + settings.pageSize;
    return c.json({ gifs: found.slice(offset, end), next: end < found.length ? end : null });
  };
  app.get('/gifs/trending', (c) => gifPage(c, ''));
  app.get('/gifs/search', (c) => gifPage(c, (c.req.query('q') ?? '').trim().toLowerCase()));
  app.get('/media/:id/:file', (c) => {
    const gif = state.gifs.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'That GIF is gone.');
    return sendKept(c, gifPicture(gif), gif.id);
  });
};
