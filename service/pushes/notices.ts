/*
 * Builds the notices that aren't messages or calls: reminders of events, requests of friends and
 * streams that begin. Each picks its receivers, words the text for them and hands it to sendPush,
 * which decides whether and how it arrives.
 */
import { eventWhenLabel } from '@/rules/plannedEvents';
import { siteName } from '@/rules/streams';
import type { Constellation, StoredEvent } from '../constellations/state';
import type { Account } from '../people/state';
import { friendsOf, personOf } from '../people/views';
import type { Service } from '../server/frame';
import { newId } from '../server/ids';
import { sendPush } from './push';

/** Before an event begins, for those who may come. */
export function pushReminder(service: Service, cx: Constellation, event: StoredEvent) {
  for (const [id, answer] of event.answers) {
    // The chain ends in the account only if all three hold, so one check below covers a 'no', a
    // person outside the constellation and a missing account.
    const member = answer !== 'no' && cx.members.has(id) && service.state.accounts.get(id);
    if (!member) continue;
    sendPush(service, member, {
      type: 'notice',
      id: newId(),
      title: event.title,
      body: `${eventWhenLabel(event, Date.now())} · ${cx.name}`,
      link: `/constellations/${cx.id}/nebula/${event.nebulaId}`,
    });
  }
}

/**
 * The title is the name that the receiver has given the asker, if there is one.
 */
export const pushRequest = (service: Service, from: Account, to: Account) =>
  sendPush(service, to, {
    type: 'notice',
    id: newId(),
    title: personOf(from, to).displayName,
    body: 'Wants to be friends',
    link: '/friends',
  });

/** Tells friends who want to know that somebody has begun to stream. The page is the site's own. */
export function pushLive(service: Service, streamer: Account, stream: Account['streams'][number]) {
  // Without a connection for that site there are no settings, so neither 'off' nor 'chosen'
  // applies and friends are told unless they have muted the streamer.
  const { settings } = streamer.connections.find(({ provider }) => provider === stream.source) ?? {};
  if (settings?.tellFriends === 'off') return;
  for (const friend of friendsOf(service, streamer)) {
    if (settings?.tellFriends === 'chosen' && !settings.chosen.includes(friend.id)) continue;
    if (friend.mutedLive.has(streamer.id)) continue;
    sendPush(service, friend, {
      type: 'notice',
      id: newId(),
      title: `${personOf(streamer, friend).displayName} is live on ${siteName(stream.source)}`,
      body: stream.title,
      link: stream.url,
    });
  }
}
