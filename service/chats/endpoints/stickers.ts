/*
 * Makes stickers out of photos, lists and deletes them, and sends them into chats. Stickers sit in
 * one shared map with their owner's id, and the routes show, send or delete only the caller's own.
 * A sent sticker becomes an ordinary image attachment with its own entry among the uploads.
 */
import { type Family, signedIn } from '../../server/frame';
import { done, fields, refuse, textOf } from '../../server/http';
import { newId } from '../../server/ids';
import { cutOut } from '../../server/media';
import { picture, sendPicture, takePicture } from '../../server/pictures';
import { chatOf, mayWrite, messageIn } from '../access';
import { previewOf } from '../views';
import { say } from '../writing';

export const stickers: Family = (app, service) => {
  const { state } = service;
  const { stickers } = state;

  app.get('/stickers', (c) => {
    const { me } = signedIn(c, service);
    // The map keeps the order of insertion, so reversing it puts the newest first.
    const mine = [...stickers].filter(([, { ownerId }]) => ownerId === me.id).reverse();
    return c.json({ stickers: mine.map(([id]) => ({ id })) });
  });

  app.post('/stickers', async (c) => {
    const { me } = signedIn(c, service);
    const id = newId();
    const photo = await takePicture(c);
    // What cutOut returns besides type and bytes is stored as the size and later becomes the
    // attachment's width and height.
    const { type, bytes, ...size } = await cutOut(photo.bytes).catch(() =>
      refuse(400, "That picture can't be used."),
    );
    stickers.set(id, { ownerId: me.id, ...picture(type, bytes), ...size });
    return c.json({ sticker: { id } });
  });

  app.get('/stickers/:id/image', (c) => {
    const { me } = signedIn(c, service);
    const sticker = stickers.get(c.req.param('id'));
    // A missing sticker has no owner, so it gets the same answer as one that belongs to somebody
    // else.
    if (sticker?.ownerId !== me.id) return refuse(404, 'That sticker is gone.');
    return sendPicture(c, sticker, sticker.version);
  });

  app.delete('/stickers/:id', (c) => {
    const { me } = signedIn(c, service);
    // Deleting a sticker that isn't there or isn't the caller's changes nothing and still answers
    // as done.
    if (stickers.get(c.req.param('id'))?.ownerId === me.id) stickers.delete(c.req.param('id'));
    return done(c);
  });

  app.post('/stickers/:id/send', async (c) => {
    const { me } = signedIn(c, service);
    const form = await fields(c);
    const sticker = stickers.get(c.req.param('id'));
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
    // The upload holds the bytes under a new id, so the message doesn't depend on the sticker,
    // which its owner may delete later.
    state.uploads.set(attachment.id, {
      type,
      bytes,
      attachment,
      conversationId: chat.id,
      ownerId: me.id,
      sent: true,
    });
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
