import { calls } from './calls/endpoints/calls';
import { player } from './calls/endpoints/player';
import { watch } from './calls/endpoints/watch';
import { attachments } from './chats/endpoints/attachments';
import { chatGames } from './chats/endpoints/chatGames';
import { conversations } from './chats/endpoints/conversations';
import { forwarding } from './chats/endpoints/forwarding';
import { gifs } from './chats/endpoints/gifs';
import { groups } from './chats/endpoints/groups';
import { linkPreviews } from './chats/endpoints/linkPreviews';
import { messages } from './chats/endpoints/messages';
import { pins } from './chats/endpoints/pins';
import { polls } from './chats/endpoints/polls';
import { reactions } from './chats/endpoints/reactions';
import { scheduled } from './chats/endpoints/scheduled';
import { stickers } from './chats/endpoints/stickers';
import { typing } from './chats/endpoints/typing';
import { admitting } from './constellations/endpoints/admitting';
import { bots } from './constellations/endpoints/bots';
import { constellation } from './constellations/endpoints/constellation';
import { constellations } from './constellations/endpoints/constellations';
import { events } from './constellations/endpoints/events';
import { inbox } from './constellations/endpoints/inbox';
import { integrations } from './constellations/endpoints/integrations';
import { invites } from './constellations/endpoints/invites';
import { joining } from './constellations/endpoints/joining';
import { layout } from './constellations/endpoints/layout';
import { moderating } from './constellations/endpoints/moderating';
import { overview } from './constellations/endpoints/overview';
import { roles } from './constellations/endpoints/roles';
import { search } from './constellations/endpoints/search';
import { threads } from './constellations/endpoints/threads';
import { voice } from './constellations/endpoints/voice';
import { computer } from './outside/computer';
import { game } from './outside/game';
import { mail } from './outside/mail';
import { sites } from './outside/sites';
import { account } from './people/endpoints/account';
import { connectedApps } from './people/endpoints/connectedApps';
import { friends } from './people/endpoints/friends';
import { games } from './people/endpoints/games';
import { linkedAccounts } from './people/endpoints/linkedAccounts';
import { notices } from './people/endpoints/notices';
import { presence } from './people/endpoints/presence';
import { profiles } from './people/endpoints/profiles';
import { qrSignIn } from './people/endpoints/qrSignIn';
import { signIn } from './people/endpoints/signIn';
import { social } from './people/endpoints/social';
import { twoStep } from './people/endpoints/twoStep';
import { door } from './rooms/endpoints/door';
import type { Family } from './server/frame';
import { status } from './server/gate';

/** Every family of endpoints, each in a file of its own. The first matching route answers. */
export const families: Family[] = [
  status,
  door,
  signIn,
  presence,
  profiles,
  friends,
  conversations,
  groups,
  forwarding,
  messages,
  reactions,
  attachments,
  pins,
  scheduled,
  typing,
  gifs,
  linkPreviews,
  polls,
  chatGames,
  stickers,
  watch,
  player,
  calls,
  constellations,
  inbox,
  search,
  joining,
  invites,
  admitting,
  moderating,
  roles,
  bots,
  integrations,
  threads,
  events,
  constellation,
  overview,
  layout,
  voice,
  account,
  twoStep,
  qrSignIn,
  notices,
  social,
  games,
  linkedAccounts,
  connectedApps,
  mail,
  computer,
  sites,
  game,
];
