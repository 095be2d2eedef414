/*
 * Lists, starts, changes, follows, reads and deletes the threads of a nebula. A thread hangs
 * either under a message, as a trail, or stands in a forum with a title and tags, as a signal.
 * Routes that name a nebula find their chat through insideNebula, and those that name only a
 * thread go through threadHere. Threads live in the chat's own map and are changed in place;
 * tellParent, tellThread or an event then spreads changes that concern others.
 */
import type { Context } from 'hono';
import { POST_TAGS_MAX, solvedTag, THREAD_TITLE_MAX } from '@/rules/forums';
import { mayReply, mayWrite, messageIn, threadIn } from '../../chats/access';
import { isEvent, readThread } from '../../chats/reading';
import type { StoredThread } from '../../chats/state';
import type { Account } from '../../people/state';
import { pushRead } from '../../pushes/messages';
import type { Family } from '../../server/frame';
import { done, fields, refuse, textOf, textsOf } from '../../server/http';
import { inside, insideNebula, shownNebulas } from '../access';
import { isStaff, tellMyCounts } from '../nebulas';
import type { Constellation, StoredNebula } from '../state';
import { newThread, newTrail, tellParent, tellThread, threadFor } from '../threads';

const PAGE = 30;

/** Trails under a nebula's messages, and the signals of a forum. Their messages come with those of the chat. */
export const threads: Family = (app, service) => {
  const { state, live } = service;

  // The path names no nebula, so the ones shown to the caller are searched. A thread in a nebula
  // that is hidden from them gets the same 404 as a deleted one.
  function threadHere(c: Context) {
    const { me, cx } = inside(c, service);
    const id = c.req.param('tid') ?? '';
    for (const nebula of shownNebulas(cx, me.id)) {
      const chat = state.chats.get(nebula.conversationId);
      if (chat?.threads.has(id)) return { me, cx, nebula, chat, thread: threadIn(chat, id) };
    }
    return refuse(404, 'That was deleted.');
  }

  app.get('/constellations/:cid/nebulas/:nid/threads', (c) => {
    const { me, chat } = insideNebula(c, service);
    const { q = '', tag, offset } = c.req.query();
    const words = q.toLowerCase().split(/\s+/);
    const found = [...chat.threads.values()]
      // Its first words are still on their way.
      .filter(({ messages, authorId }) => messages.length > 0 || authorId === me.id)
      .filter(({ tagIds }) => !tag || tagIds.includes(tag))
      .filter(({ title, messages: [opening] }) => {
        // Only the title and the opening message are searched, not the replies. All words must
        // occur, in any order.
        const text = `${title} ${opening?.body ?? ''}`.toLowerCase();
        return words.every((word) => text.includes(word));
      })
      .map((thread) => threadFor(chat, thread, me))
      .sort((a, b) => Number(b.pinned) - Number(a.pinned) || (a.lastMessageAt < b.lastMessageAt ? 1 : -1));
    // The offset counts threads, not pages: 30 skips the first 30 and gives the 31st to the 60th.
    // It applies after filtering and sorting, with pinned threads first.
    const start = Number(offset ?? 0);
    return c.json({ threads: found.slice(start, start + PAGE) });
  });

  app.post('/constellations/:cid/nebulas/:nid/threads', async (c) => {
    const form = await fields(c);
    const here = insideNebula(c, service);
    const { me, cx, nebula, chat } = here;
    const parentId = textOf(form.parentMessageId);
    // A message has one trail at most, so asking again gives the one that is there. This comes
    // before mayWrite, so the existing trail is handed out without asking for the right to write.
    const known = [...chat.threads.values()].find((one) => parentId && one.parentMessageId === parentId);
    if (known) return c.json({ thread: threadFor(chat, known, me) });
    mayWrite(service, chat, me);
    if (nebula.threadsStaffOnly && !isStaff(cx, me.id)) refuse(403, `Only moderators can start that here.`);
    // A parent message makes a trail, and title and tags in the form are then ignored. Without one
    // it is a signal.
    const thread = parentId
      ? startTrail(here, parentId)
      : startSignal(here, textOf(form.title).trim(), textsOf(form.tagIds));
    return c.json({ thread: threadFor(chat, thread, me) });
  });

  type Here = ReturnType<typeof insideNebula>;

  // A trail needs a message that still stands. Events and messages with a lantern can't carry one.
  function startTrail({ me, nebula, chat }: Here, parentId: string) {
    const parent = messageIn(chat, parentId);
    if (parent.deleted) refuse(404, 'That message was deleted.');
    if (isEvent(parent) || parent.lantern) refuse(400, "You can't start a trail from that.");
    const trail = newTrail(chat, nebula, parent, me.id);
    // The parent is told once the trail exists, as the trail itself is handed over.
    tellParent(service, chat, trail);
    return trail;
  }

  // All checks come before newThread, so a refusal leaves no thread behind.
  function startSignal({ me, cx, nebula, chat }: Here, title: string, tagIds: string[]) {
    if (!nebula.forum) refuse(400, `#${nebula.name} isn't a forum.`);
    if (!title) refuse(400, 'Give it a title first.');
    if (title.length > THREAD_TITLE_MAX) refuse(400, `Titles can be at most ${THREAD_TITLE_MAX} characters.`);
    if (tagIds.length > POST_TAGS_MAX) refuse(400, `Pick at most ${POST_TAGS_MAX} tags.`);
    const { tags, requireTag } = nebula.forum;
    const open = tags.filter(({ staffOnly }) => !staffOnly || isStaff(cx, me.id));
    // An id that is no tag of this forum is refused just like a tag for staff, since neither is
    // among the open ones.
    if (tagIds.some((id) => !open.some((tag) => tag.id === id))) refuse(403, "You can't use that tag.");
    // A tag is demanded only if there is one that this person may use. Otherwise a forum with
    // nothing but staff tags could take no signals from members.
    if (requireTag && open.length > 0 && tagIds.length === 0) refuse(400, 'Pick at least one tag.');
    return newThread(chat, nebula, { authorId: me.id, title, tagIds });
  }

  app.get('/constellations/:cid/threads/:tid', (c) => {
    const { me, chat, thread } = threadHere(c);
    // Looked up among the chat's own messages. If there is none, parent is undefined and JSON
    // leaves the field out.
    const parent = chat.messages.find(({ id }) => id === thread.parentMessageId);
    return c.json({ thread: threadFor(chat, thread, me), parent });
  });

  app.patch('/constellations/:cid/threads/:tid', async (c) => {
    const form = await fields(c);
    const { me, cx, nebula, chat, thread } = threadHere(c);
    if (thread.authorId !== me.id && !isStaff(cx, me.id)) {
      refuse(403, 'Only its author and moderators can do that.');
    }
    mayReply(service, chat, me);
    // Even staff can't change a trail; only threads in a forum have answers and tags to set.
    if (!nebula.forum) refuse(400, "A trail can't be changed.");
    if ('answerMessageId' in form) thread.answerMessageId = answerIn(thread, form.answerMessageId);
    if ('tagIds' in form) thread.tagIds = tagsFor(cx, nebula, thread, me, textsOf(form.tagIds));
    tellThread(service, chat, thread);
    return c.json({ thread: threadFor(chat, thread, me) });
  });

  // Null takes the answer back. Otherwise it has to be a message of this very thread that isn't
  // deleted, and not the opening, which is the question itself.
  function answerIn(thread: StoredThread, wanted: unknown) {
    if (wanted === null) return null;
    const { id, deleted } = messageIn(thread, textOf(wanted));
    if (deleted || id === thread.messages[0]?.id) refuse(400, "That can't be the answer.");
    return id;
  }

  /** What only moderators may put on or take off stays as it is for others. Being solved makes one tag more. */
  function tagsFor(
    cx: Constellation,
    nebula: StoredNebula,
    thread: StoredThread,
    me: Account,
    ids: string[],
  ) {
    const tags = nebula.forum?.tags ?? [];
    const solved = solvedTag(tags);
    const isChanged = ({ id }: { id: string }) => ids.includes(id) !== thread.tagIds.includes(id);
    // Only staff tags whose presence changes are barred. If a thread has the staff tag s and the
    // tag a, its author may send s and b, but leaving out s is refused. The solved tag is exempt,
    // so an author can set it even if it is for staff.
    const isBarred = tags.some((tag) => tag.staffOnly && tag !== solved && isChanged(tag));
    if (isBarred && !isStaff(cx, me.id)) refuse(403, "You can't use that tag.");
    // Duplicates and ids of tags that the forum doesn't have drop out here, where starting a
    // signal would refuse an unknown one.
    const known = [...new Set(ids)].filter((id) => tags.some((tag) => tag.id === id));
    // The solved tag isn't counted, so a thread with the full number of tags can still be marked
    // as solved.
    if (known.filter((id) => id !== solved?.id).length > POST_TAGS_MAX) {
      refuse(400, `Pick at most ${POST_TAGS_MAX} tags.`);
    }
    return known;
  }

  app.delete('/constellations/:cid/threads/:tid', (c) => {
    const { me, cx, chat, thread } = threadHere(c);
    // Authors may delete as long as nobody else has written. That holds for a thread without
    // messages too, as every() is true for an empty list.
    const isOnlyMine =
      thread.authorId === me.id && thread.messages.every(({ senderId }) => senderId === me.id);
    if (!isOnlyMine && !isStaff(cx, me.id)) refuse(403, 'Others have written there already.');
    // Only the map lets go of the thread. The object is still at hand, and the lines below read
    // its ids from it.
    chat.threads.delete(thread.id);
    tellParent(service, chat, thread);
    live.emit(chat.members.keys(), 'thread:deleted', {
      constellationId: cx.id,
      nebulaId: thread.nebulaId,
      threadId: thread.id,
      parentMessageId: thread.parentMessageId,
    });
    return done(c);
  });

  app.put('/constellations/:cid/threads/:tid/follow', async (c) => {
    const { following } = await fields(c);
    const { me, chat, thread } = threadHere(c);
    // Only a real true follows; anything else, a missing field included, unfollows. Doing either
    // twice changes nothing more.
    if (following === true) thread.followers.add(me.id);
    else thread.followers.delete(me.id);
    return c.json({ thread: threadFor(chat, thread, me) });
  });

  app.post('/constellations/:cid/threads/:tid/read', (c) => {
    const { me, chat, thread } = threadHere(c);
    // Pushes and counts go out only if readThread reports true, so other calls end without any
    // news.
    if (readThread(thread, me.id)) {
      // The push carries the time of the last message, or of the thread itself while it has none.
      pushRead(service, thread, me, thread.messages.at(-1)?.createdAt ?? thread.createdAt);
      tellMyCounts(service, chat, me);
    }
    return done(c);
  });
};
