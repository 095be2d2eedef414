import type { Family } from '../../server/frame';
import { refuse } from '../../server/http';
import { DOOR } from '../rooms';

/** What clients of media rooms ask over plain HTTP. They come in by a socket. */
export const door: Family = (app, { rooms }) => {
  // Is anybody there? Asked when the browser believes to be online again.
  app.get('/', (c) => (c.req.raw.method === 'HEAD' ? c.body(null) : c.notFound()));

  // Why a socket was refused.
  app.get(`${DOOR}/validate`, async (c) => {
    if (!(await rooms.opensFor(c.req.query('access_token')))) refuse(403, 'This room is closed.');
    return c.text('success');
  });
};
