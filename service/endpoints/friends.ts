/*
 * Answers with the signed-in account's friends, requests in both directions and blocked people.
 */
import type { FriendsLists } from '@/core/records';
import { type Family, signedIn } from '../frame';
import { account, peopleOf, personOf, presenceOf } from '../people';

export const friends: Family = (app, service) => {
  app.get('/friends', (c) => {
    const { me } = signedIn(c, service);
    // Requests are stored with whoever asked, so incoming ones take a scan of all accounts, while
    // outgoing ones are read from me.asked.
    const asking = [...service.state.accounts.values()].filter((other) => other.asked.has(me.id));
    const lists: FriendsLists = {
      friends: [...me.friends].map((id) => {
        const friend = account(service, id);
        return {
          ...personOf(friend, me),
          presence: presenceOf(service, friend),
          onlineAlert: me.onlineAlerts.has(id),
        };
      }),
      incoming: asking.map((other) => personOf(other, me)),
      outgoing: peopleOf(service, me.asked, me),
      blocked: peopleOf(service, me.blocked, me),
    };
    return c.json(lists);
  });
};
