/*
 * Answers a search with one page of messages from the nebulas that the caller is shown. Each
 * request goes through all messages of those nebulas, filters and sorts them, and then cuts out
 * the page after the cursor. Nothing is kept between requests, so a client has to send the same
 * filters again with each cursor.
 */
import type { SearchHit } from '@/core/constellationRecords';
import type { Message } from '@/core/records';
import { isSearchHas, type SearchHas, searchWords } from '@/rules/messageSearch';
import { counts } from '../../chats/reading';
import { everyMessage } from '../../chats/state';
import { peopleOf } from '../../people/views';
import type { Family } from '../../server/frame';
import { refuse } from '../../server/http';
import { inside, shownNebulas } from '../access';

const PAGE = 25;

/**
 * A gif counts as an image even without an attachment, and a file is any attachment that isn't an
 * image. A message with both kinds is found by either filter.
 */
const HAS: Record<SearchHas, (message: Message) => boolean> = {
  image: ({ attachments, gif }) => !!gif || attachments.some(({ kind }) => kind === 'image'),
  file: ({ attachments }) => attachments.some(({ kind }) => kind !== 'image'),
  link: ({ body }) => /https?:\/\/\S/i.test(body),
};

/** Finds messages in all that somebody sees of a constellation, newest first. */
export const search: Family = (app, service) => {
  app.get('/constellations/:cid/search', (c) => {
    const { me, cx } = inside(c, service);
    const { q = '', from, in: nebulaId, has, before, cursor } = c.req.query();
    if (has !== undefined && !isSearchHas(has)) return refuse(400, "We can't look for that.");
    const words = searchWords(q);
    // A single letter is no word, but it can be looked for beside a filter.
    const wanted = words.length > 0 ? words : [q.trim().toLowerCase()];

    const hits = shownNebulas(cx, me.id)
      .filter(({ id }) => !nebulaId || id === nebulaId)
      .flatMap((nebula): SearchHit[] => {
        // A nebula whose chat isn't found adds no hits instead of failing the search.
        const chat = service.state.chats.get(nebula.conversationId);
        const { id, name } = nebula;
        return (chat ? everyMessage(chat) : [])
          .filter((message) => {
            // Each wanted word has to occur somewhere, in any order and also inside longer words:
            // "cat" finds "concatenate".
            const text = message.body.toLowerCase();
            return (
              !message.deleted &&
              counts(message) &&
              (!from || message.senderId === from) &&
              (!before || message.createdAt < before) &&
              (has === undefined || HAS[has as SearchHas](message)) &&
              wanted.every((word) => text.includes(word))
            );
          })
          .map((message) => ({
            nebula: { id, name },
            message,
            sender: peopleOf(service, [message.senderId], me)[0],
            threadId: message.threadId,
          }));
      })
      .sort((a, b) => (a.message.createdAt < b.message.createdAt ? 1 : -1));
    // The cursor is the id of the last message that the client has. At index 24 the next page
    // starts at 25, and there is more only if over 50 messages were found. An id that isn't found
    // gives -1 + 1 = 0, which is the first page again.
    const start = cursor ? hits.findIndex(({ message }) => message.id === cursor) + 1 : 0;
    const results = hits.slice(start, start + PAGE);
    return c.json({ results, hasMore: start + PAGE < hits.length });
  });
};
