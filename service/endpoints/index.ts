import type { Family } from '../frame';
import { status } from '../gate';
import { account } from './account';
import { attachments } from './attachments';
import { calls } from './calls';
import { constellation } from './constellation';
import { constellations } from './constellations';
import { conversations } from './conversations';
import { friends } from './friends';
import { games } from './games';
import { joining } from './joining';
import { linkedAccounts } from './linkedAccounts';
import { messageExtras } from './messageExtras';
import { messages } from './messages';
import { notices } from './notices';
import { pins } from './pins';
import { presence } from './presence';
import { profiles } from './profiles';
import { scheduled } from './scheduled';
import { signIn } from './signIn';
import { social } from './social';
import { watch } from './watch';

/** Every family of endpoints, each in a file of its own. The first matching route answers. */
export const families: Family[] = [
  status,
  signIn,
  presence,
  profiles,
  friends,
  conversations,
  messages,
  attachments,
  pins,
  scheduled,
  messageExtras,
  watch,
  calls,
  constellations,
  joining,
  constellation,
  account,
  notices,
  social,
  games,
  linkedAccounts,
];
