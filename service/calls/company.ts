/*
 * Once a second, goes over the accounts and the open calls and moves the simulated people along.
 * Their answers go through `enter`, `decline` and `leave`, so the call's state changes by the same
 * functions as for others, while `rooms` carries their sound and picture. These are played just
 * where somebody visits the room.
 */
import type { Account } from '../people/state';
import { broadcastRoom } from '../rooms/rooms';
import type { Service } from '../server/frame';
import { inState, joinedIn } from './access';
import { decline, enter, leave } from './course';
import type { OpenCall } from './state';

/** The others listen. */
const TALKING_AT_ONCE = 2;

/**
 * Lets the people whom this world only simulates take part in calls: they pick up, are heard and seen, and don't stay
 * among themselves. Tests leave this off (`pickUpMs`) and direct them by controls.
 */
export function keepCompany(service: Service) {
  const { state, rooms, settings } = service;
  const simulated = (ids: string[]) =>
    ids.flatMap((id) => {
      const person = state.accounts.get(id);
      return person?.simulated ? person : [];
    });

  // Tells whether somebody has rung long enough. With `ringMs` 30000 and `pickUpMs` 4000, it is
  // true once less than 26000 ms of ringing remain. Without an end time the comparison is with
  // NaN, which is false, so nobody picks up.
  function pickUp({ call }: OpenCall, person: Account, pickUpMs: number) {
    const { ringingUntil } = call.members.find(({ userId }) => userId === person.id) ?? {};
    return Date.parse(ringingUntil ?? '') - Date.now() < settings.ringMs - pickUpMs;
  }

  service.everySecond(() => {
    const { pickUpMs } = settings;
    if (pickUpMs === null) return;
    for (const host of state.accounts.values()) {
      const room = broadcastRoom(host);
      if (host.simulated && host.broadcast && rooms.isVisited(room)) rooms.play(room, host, { screen: true });
    }
    // Goes over a copy, so that calls which begin or end on the way don't change the loop.
    for (const open of [...state.calls.values()]) {
      for (const person of simulated(inState(open.call, 'ringing'))) {
        if (!pickUp(open, person, pickUpMs)) continue;
        const isBusy = person.status.status === 'dnd';
        (isBusy ? decline : enter)(service, open, person);
      }
      // Read after the pick-ups, so whoever has just entered counts and is played in the same
      // second.
      const joined = joinedIn(open.call);
      const here = simulated(joined);
      const isVisited = rooms.isVisited(open.call.id);
      for (const [at, person] of here.entries()) {
        const part = { camera: open.call.video, screen: !!person.broadcast, speaks: at < TALKING_AT_ONCE };
        if (isVisited) rooms.play(open.call.id, person, part);
        else rooms.remove(open.call.id, person.id);
      }
      // Equal lengths mean that nobody real has joined. In a call nobody has joined both are 0,
      // and the loop does nothing, so it may go on ringing.
      if (open.chat.kind !== 'nebula' && here.length === joined.length) {
        for (const person of here) leave(service, open, person);
      }
    }
  });
}
