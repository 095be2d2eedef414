/*
 * Serves one inbox gathered from all of somebody's constellations, in pages and by tab, and marks
 * items read. Items come from inboxOf on each request, while what is read is kept as keys on the
 * account.
 */
import { isInboxTab } from '@/rules/inbox';
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textsOf } from '../../server/http';
import { countsOf, inboxOf } from '../inbox';

/**
 * From a tab to the kind of its items. The tab 'all' has no entry, so the filter tests for it
 * first.
 */
const KINDS = { mentions: 'mention', replies: 'reply', events: 'event', requests: 'request' };

/** What is addressed to somebody in all their constellations. */
export const inbox: Family = (app, service) => {
  app.get('/constellations/inbox', (c) => {
    const { me } = signedIn(c, service);
    const { tab = 'all', before } = c.req.query();
    if (!isInboxTab(tab)) return refuse(400, "We don't know that tab.");
    const all = inboxOf(service, me);
    const items = all.filter(
      ({ kind, createdAt }) => (tab === 'all' || kind === KINDS[tab]) && (!before || createdAt < before),
    );
    // The next page begins before the last item's time, so all of that time stand on this one.
    const last = items[service.settings.pageSize - 1]?.createdAt ?? '';
    // With a page size of 2 and times 5, 4, 4, 3 the page holds 5, 4, 4, and the next, before 4,
    // starts at 3.
    const page = items.filter(({ createdAt }) => createdAt >= last);
    // Counted over the whole inbox, so the numbers don't change with the tab or page.
    return c.json({ counts: countsOf(all), items: page, more: page.length < items.length });
  });

  app.post('/constellations/inbox/read', async (c) => {
    const { keys } = await fields(c);
    const { me } = signedIn(c, service);
    for (const key of textsOf(keys)) me.inboxRead.add(key);
    service.live.emit([me.id], 'inbox:changed');
    return done(c);
  });

  app.post('/constellations/inbox/read-all', (c) => {
    const { me } = signedIn(c, service);
    for (const { key } of inboxOf(service, me)) me.inboxRead.add(key);
    service.live.emit([me.id], 'inbox:changed');
    return done(c);
  });
};
