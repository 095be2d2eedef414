/*
 * Registers the routes that post these messages and change them later. Conversation routes that
 * alter something pass through writing or about, which check the session, the chat and the right
 * to write; sending a sticker makes the same checks itself. New messages go out through say and
 * later changes through change, while refuse ends a request, so the code after it can rely on the
 * check. A running game is kept whole in state.games under its message's id, and the message
 * carries only its public form.
 */
import { randomInt } from 'node:crypto';
import type { Context } from 'hono';
import type { Message, Poll } from '@/core/records';
import {
  cleanFireflies,
  gameFallback,
  guessWord,
  newTicTacToe,
  newTrivia,
  newWordGuess,
  pickTrivia,
  playTicTacToe,
  publicGame,
  revealTrivia,
  type StoredGame,
  TRIVIA,
  TRIVIA_COUNT,
  WORDS,
} from '@/rules';
import { change, chatOf, mayWrite, messageIn, pollBody, previewOf, say } from '../chats';
import { done, type Family, fields, refuse, signedIn, textOf, textsOf } from '../frame';
import { newId } from '../state';
import { stamp } from '../time';
import { gifPicture, scene } from '../world/pictures';
import { sendKept, sendPicture, takePicture } from './pictures';

/** What messages carry besides text and files: GIFs, stickers, link previews, polls, games and fireflies. */
export const messageExtras: Family = (app, service) => {
  const { state, settings, live } = service;
  const { games, stickers } = state;

  function writing(c: Context) {
    const { me } = signedIn(c, service);
    const { chat } = chatOf(service, c.req.param('id') ?? '', me);
    mayWrite(service, chat, me);
    return { me, chat };
  }

  // Includes the write check, so voting, closing a poll and playing all need the right to write in
  // the chat, not just to read it.
  function about(c: Context) {
    const { me, chat } = writing(c);
    return { me, chat, message: messageIn(chat, c.req.param('mid') ?? '') };
  }

  app.post('/conversations/:id/fireflies', async (c) => {
    const form = await fields(c);
    const { me, chat } = writing(c);
    // The chat and the sender come from the checked request, and only the emoji from the form. The
    // burst is emitted without being stored as a message.
    const burst = cleanFireflies({ conversationId: chat.id, userId: me.id, emoji: form.emoji, id: newId() });
    if (!burst) refuse(400, "Fireflies don't come in that shape.");
    live.emit(chat.members.keys(), 'chat:fireflies', burst);
    return done(c);
  });

  // GIFs: drawn here, and served where a browser build without another address looks for them

  const gifPage = (c: Context, wanted: string) => {
    signedIn(c, service);
    // An empty search matches each title, which is how the trending route lists them all.
    const found = state.gifs.filter(({ title }) => title.toLowerCase().includes(wanted));
    const offset = Number(c.req.query('offset') ?? 0);
    // With a page size of 20 and 45 matches, offset 20 ends at 40 and gives next 40; offset 40
    // ends at 60, past the matches, and gives null.
    const end = offset + settings.pageSize;
    return c.json({ gifs: found.slice(offset, end), next: end < found.length ? end : null });
  };
  app.get('/gifs/trending', (c) => gifPage(c, ''));
  app.get('/gifs/search', (c) => gifPage(c, (c.req.query('q') ?? '').trim().toLowerCase()));
  app.get('/media/:id/:file', (c) => {
    const gif = state.gifs.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'That GIF is gone.');
    return sendKept(c, gifPicture(gif), gif.id);
  });

  // Link previews

  app.get('/conversations/:id/messages/:mid/preview-image', (c) => {
    const { me } = signedIn(c, service);
    const message = messageIn(chatOf(service, c.req.param('id'), me).chat, c.req.param('mid'));
    if (!message.linkPreview?.image) return refuse(404, 'That picture is gone.');
    return sendKept(c, scene(message.linkPreview.url), message.id);
  });

  app.delete('/conversations/:id/messages/:mid/preview', (c) => {
    const { me, chat, message } = about(c);
    if (message.senderId !== me.id) refuse(403, 'Only the sender can do that.');
    return c.json({ message: change(service, chat, message, { linkPreview: undefined }) });
  });

  // Polls

  app.post('/conversations/:id/polls', async (c) => {
    const form = await fields(c);
    const { me, chat } = writing(c);
    const question = textOf(form.question).trim();
    // Trimming before filtering drops answers made of blanks, so "Yes", "  " and "No" count as
    // two. Equal answers are kept apart, since votes go by position.
    const options = textsOf(form.options)
      .map((text) => text.trim())
      .filter(Boolean);
    if (!question || options.length < 2) refuse(400, 'A poll needs a question and at least two answers.');
    const poll: Poll = {
      question,
      options: options.map((text) => ({ text, votes: [] })),
      multi: form.multi === true,
      closedAt: null,
    };
    return c.json({ message: say(service, chat, { senderId: me.id, body: pollBody(poll), poll }) });
  });

  app.put('/conversations/:id/messages/:mid/vote', async (c) => {
    const { options: picks } = await fields(c);
    const { me, chat, message } = about(c);
    const poll = message.poll ?? refuse(404, "That isn't a poll.");
    if (poll.closedAt) refuse(400, 'This poll is closed.');
    // Anything but a list counts as no picks, and an empty pick takes the earlier vote back.
    const chosen = Array.isArray(picks) ? picks : [];
    if (chosen.length > 1 && !poll.multi) refuse(400, 'Pick one answer.');
    // My id leaves each option first and returns only where its index was picked, so a new vote
    // replaces the old one and can't count twice. Indexes start at 0 and must be numbers: [1] puts
    // me under the second answer alone, and one out of range matches nothing.
    const options = poll.options.map(({ text, votes }, i) => {
      const others = votes.filter((id) => id !== me.id);
      return { text, votes: chosen.includes(i) ? [...others, me.id] : others };
    });
    return c.json({ message: change(service, chat, message, { poll: { ...poll, options } }) });
  });

  app.post('/conversations/:id/messages/:mid/close-poll', (c) => {
    const { me, chat, message } = about(c);
    const poll = message.poll ?? refuse(404, "That isn't a poll.");
    if (message.senderId !== me.id) refuse(403, 'Only its author can close this poll.');
    // Closing a closed poll again keeps its first closing time.
    const closed = { ...poll, closedAt: poll.closedAt ?? stamp() };
    return c.json({ message: change(service, chat, message, { poll: closed }) });
  });

  // Games

  const questions = () =>
    TRIVIA.map((question) => ({ question, place: Math.random() }))
      .sort((a, b) => a.place - b.place)
      .slice(0, TRIVIA_COUNT)
      .map(({ question }) => question);
  // Games have to pass through here before entering a message, because the stored state can hold
  // what players mustn't see, such as the secret word.
  const shown = (game: StoredGame) => publicGame(game) as Message['game'];

  app.post('/conversations/:id/games', async (c) => {
    const { kind } = await fields(c);
    const { me, chat } = writing(c);
    // An unknown kind is refused here, before a message is posted.
    const game: StoredGame =
      kind === 'tictactoe'
        ? newTicTacToe(me.id)
        : kind === 'wordguess'
          ? { ...newWordGuess(), secret: WORDS[randomInt(WORDS.length)] ?? 'LIGHT' }
          : kind === 'trivia'
            ? newTrivia(me.id, questions())
            : refuse(400, "We don't know that game.");
    // The message has to be posted first, since its id is the key under which the game is kept and
    // later moves find it.
    const message = say(service, chat, { senderId: me.id, body: gameFallback(game.kind), game: shown(game) });
    games.set(message.id, game);
    return c.json({ message });
  });

  app.post('/conversations/:id/messages/:mid/move', async (c) => {
    const move = await fields(c);
    const { me, chat, message } = about(c);
    const game = games.get(message.id) ?? refuse(404, 'That game is gone.');
    // A string from play is the reason a move isn't allowed and goes back as the error; the map is
    // then not written.
    const next = play(game, me.id, move);
    if (typeof next === 'string') refuse(400, next);
    games.set(message.id, next);
    return c.json({ message: change(service, chat, message, { game: shown(next) }) });
  });

  // Trivia takes a move as a pick unless reveal is exactly true, and only the host may reveal. A
  // missing square, question or choice reaches the rules as NaN.
  function play(game: StoredGame, userId: string, move: Record<string, unknown>): StoredGame | string {
    if (game.kind === 'tictactoe') return playTicTacToe(game, userId, Number(move.square));
    if (game.kind === 'trivia') {
      if (move.reveal !== true) return pickTrivia(game, userId, Number(move.question), Number(move.choice));
      return game.host === userId ? revealTrivia(game) : 'Only the host can show the answer.';
    }
    const next = guessWord(game, userId, textOf(move.word), game.secret);
    // The secret is put back on the new state because the next guess reads it from there.
    return typeof next === 'string' ? next : { ...next, secret: game.secret };
  }

  // Stickers

  app.get('/stickers', (c) => {
    const { me } = signedIn(c, service);
    const mine = [...stickers].filter(([, { ownerId }]) => ownerId === me.id);
    return c.json({ stickers: mine.map(([id]) => ({ id })) });
  });

  app.post('/stickers', async (c) => {
    const { me } = signedIn(c, service);
    const id = newId();
    // The picture is awaited before set runs, so an upload that fails leaves no sticker behind.
    stickers.set(id, { ownerId: me.id, ...(await takePicture(c)) });
    return c.json({ sticker: { id } });
  });

  app.get('/stickers/:id/image', (c) => {
    signedIn(c, service);
    const sticker = stickers.get(c.req.param('id')) ?? refuse(404, 'That sticker is gone.');
    return sendPicture(c, sticker, sticker.version);
  });

  app.delete('/stickers/:id', (c) => {
    const { me } = signedIn(c, service);
    // An unknown id or somebody else's sticker deletes nothing, yet gets the same answer as a real
    // deletion.
    if (stickers.get(c.req.param('id'))?.ownerId === me.id) stickers.delete(c.req.param('id'));
    return done(c);
  });

  app.post('/stickers/:id/send', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    const sticker = stickers.get(c.req.param('id'));
    // A missing sticker gives undefined here, which differs from any account's id, so one test
    // covers both gone and not mine.
    if (sticker?.ownerId !== me.id) return refuse(404, 'That sticker is gone.');
    const { type, bytes, width, height } = sticker;
    const { chat } = chatOf(service, textOf(form.conversationId), me);
    mayWrite(service, chat, me);
    const attachment = {
      id: newId(),
      kind: 'image',
      name: 'Sticker',
      size: bytes.length,
      width,
      height,
      sticker: true as const,
    };
    // Stored before say, so the attachment's id already leads to an upload when the message goes
    // out. The entry has its own hold on the bytes, so deleting the sticker later leaves sent
    // messages their picture.
    state.uploads.set(attachment.id, {
      type,
      bytes,
      attachment,
      conversationId: chat.id,
      ownerId: me.id,
      sent: true,
    });
    // The quoted message is looked up in the chat being written to; without an id the sticker
    // quotes nothing.
    const quoted = textOf(form.replyToId);
    return c.json({
      message: say(service, chat, {
        senderId: me.id,
        attachments: [attachment],
        replyTo: quoted ? previewOf(messageIn(chat, quoted)) : null,
      }),
    });
  });
};
