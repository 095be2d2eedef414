import { startCalls } from '@/calls/engine/startCalls';
import { followCalls } from '@/calls/watch/watchStore';
import { handBackWords } from '@/conversation/handBack';
import { startPush } from '@/core/device/push';
import { startRealtime } from '@/core/live/connection';
import { endMutes } from '@/core/stores/endedMutes';
import { keepWords } from '@/core/stores/keptWords';
import { startQuietHours } from '@/core/stores/quietHours';
import { startSocial } from '@/core/stores/social';
import { startConstellations } from '@/core/stores/startConstellations';
import { followTimeZone } from '@/core/timeZone';
import { startFriendsLive } from '@/friends/friendsLive';
import { startKeyCommands } from '@/ui/keyCommands';
import { startFriendAlerts } from './alerts/friendAlerts';
import { startUpdates } from './updates';

/**
 * What works in the background once somebody is signed in, in this order. Each starts once in a run of the app and
 * then follows the session by itself.
 */
export function startServices() {
  keepWords();
  handBackWords();
  startConstellations();
  startRealtime();
  startSocial();
  startPush();
  startCalls();
  followCalls();
  startUpdates();
  followTimeZone();
  endMutes();
  startQuietHours();
  startKeyCommands();
  startFriendAlerts();
  startFriendsLive();
}
