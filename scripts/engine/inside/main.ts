/*
 * Registers what is done for each kind of message from the parent. `start` runs the bundle, and
 * the steps, events and counts that follow work on the app it brought up. Its network modules are
 * put in place first, as the bundle may ask for them while it loads.
 */
import { secrets } from '../../phone/natives';
import { appModule, emit, errors, world } from '../../phone/world';
import { act, measure, watch } from './figures';
import { host, on, tell } from './host';
import './intl';
import { installNetwork } from './network';

/** Runs in the engine beside the app, and does what the parent asks for. */

type Registry = { runApplication: (name: string, settings: object) => void };
export type Start = { bundle: string; session: { token: string; user: object }; until: string };

installNetwork();
watch();

on<Start>('start', async ({ bundle, session, until: first }) => {
  // Stands before the bundle runs, so that the app finds the session as it starts.
  Object.assign(secrets, { 'session.token': session.token, 'session.user': JSON.stringify(session.user) });
  const figure = await measure(() => {
    host.run(bundle);
    appModule<Registry>('AppRegistry').runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
  }, first);
  tell('done', { figure, errors });
});

on<Parameters<typeof act>[0]>('act', async (step) => {
  // Emptied in place, as other modules hold the same list.
  errors.length = 0;
  tell('done', { figure: await act(step), errors });
});

on<{ hertz: number }>('profile', ({ hertz }) => host.startProfile(hertz));
on<{ path: string }>('profiled', ({ path }) => {
  host.endProfile(path);
  tell('done');
});

on<{ name: string; event: object }>('event', ({ name, event }) => emit(name, event));

on('counts', () => {
  tell('done', { counts: world.COUNTS });
  world.COUNTS = {};
});
