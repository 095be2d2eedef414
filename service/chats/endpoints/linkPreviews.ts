/*
 * Serves the picture of a message's link preview and lets the sender take the preview off. The
 * picture is drawn by scene from the preview's address when it is asked for.
 */
import type { Family } from '../../server/frame';
import { refuse } from '../../server/http';
import { sendKept } from '../../server/pictures';
import { scene } from '../../world/drawings';
import { chatHere, messageAnywhere, messageHere } from '../access';
import { change } from '../writing';

export const linkPreviews: Family = (app, service) => {
  app.get('/conversations/:id/messages/:mid/preview-image', (c) => {
    const message = messageAnywhere(chatHere(c, service).chat, c.req.param('mid'));
    if (!message.linkPreview?.image) return refuse(404, 'That picture is gone.');
    return sendKept(c, scene(message.linkPreview.url), message.id);
  });

  app.delete('/conversations/:id/messages/:mid/preview', (c) => {
    const { me, chat, message } = messageHere(c, service);
    // Reading a preview takes access to the chat; removing it takes being the sender.
    if (message.senderId !== me.id) refuse(403, 'Only the sender can do that.');
    return c.json({ message: change(service, chat, message, { linkPreview: undefined }) });
  });
};
