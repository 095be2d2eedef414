/*
 * Wraps screens of the night side so that their code can be fetched apart from this module. Each
 * exported wrapper gives Later a function that loads a group of screens, takes its own screen from
 * the result and hands on any props; a frame keeps the night background there meanwhile. The
 * screens are imported here as types only, which leaves nothing at run time: a normal import would
 * pull their code in at once. Thread and new post also pass through AboveNebula, which decides
 * what stands beside them.
 */
import type { ComponentProps, ReactNode } from 'react';
import { Later } from '@/ui/Later';
import { useWide } from '@/ui/layout';
import type { DirectoryScreen } from './directory/DirectoryScreen';
import type { ConstellationHome } from './home/ConstellationHome';
import { loadEntrance } from './joining/LaterCreateJoinSheet';
import { loadTalk } from './loadTalk';
import type { MembersScreen } from './members/MembersScreen';
import { NightScreen } from './NightScreen';
import type { NebulaScreen } from './nebulas/NebulaScreen';
import type { ConstellationSearch } from './search/ConstellationSearch';
import type { NewPostRoute } from './threads/NewPostScreen';
import type { ThreadRoute } from './threads/ThreadScreen';

/** Who flies to the night side arrives at one of these: they are fetched on the way. */
export const loadInside = () => import('./inside');

/**
 * Marks no tab; the screens that belong to one have frames of their own further down.
 */
const frame = (meanwhile: ReactNode) => <NightScreen>{meanwhile}</NightScreen>;

/**
 * Inside the braces, the name is the loaded component and no longer the imported type, which
 * couldn't be rendered.
 */
export const LaterHome = (props: ComponentProps<typeof ConstellationHome>) => (
  <Later load={loadInside} frame={frame}>
    {({ ConstellationHome }) => <ConstellationHome {...props} />}
  </Later>
);

export const LaterNebula = (props: ComponentProps<typeof NebulaScreen>) => (
  <Later load={loadInside} frame={frame}>
    {({ NebulaScreen }) => <NebulaScreen {...props} />}
  </Later>
);

export const LaterMembers = (props: ComponentProps<typeof MembersScreen>) => (
  <Later load={loadInside} frame={frame}>
    {({ MembersScreen }) => <MembersScreen {...props} />}
  </Later>
);

export const LaterSearch = (props: ComponentProps<typeof ConstellationSearch>) => (
  <Later load={loadInside} frame={frame}>
    {({ ConstellationSearch }) => <ConstellationSearch {...props} />}
  </Later>
);

export const LaterVoiceScreen = () => (
  <Later load={loadInside} frame={frame}>
    {({ VoiceScreen }) => <VoiceScreen />}
  </Later>
);

type AboveProps = { cid: string; nid: string; children: ReactNode };

/** What lies above a nebula leaves the others in sight where there's room for them. */
function AboveNebula({ children, ...place }: AboveProps) {
  // On a narrow window, `frame` goes around the real screen, not just around what is shown
  // meanwhile. Crossing the width limit swaps the parent, so React mounts the children anew and
  // their local state is lost.
  if (!useWide()) return frame(children);
  return (
    <Later load={loadInside} frame={frame}>
      {({ BesideNebulas }) => <BesideNebulas {...place}>{children}</BesideNebulas>}
    </Later>
  );
}

/**
 * The inner Later needs no frame, as AboveNebula supplies the surroundings. On a wide window two
 * loads are involved: loadInside for what stands beside, then loadTalk for the thread.
 */
export const LaterThread = (props: ComponentProps<typeof ThreadRoute>) => (
  <AboveNebula cid={props.cid} nid={props.nid}>
    <Later load={loadTalk}>{({ ThreadRoute }) => <ThreadRoute {...props} />}</Later>
  </AboveNebula>
);

export const LaterNewPost = (props: ComponentProps<typeof NewPostRoute>) => (
  <AboveNebula {...props}>
    <Later load={loadTalk}>{({ NewPostRoute }) => <NewPostRoute {...props} />}</Later>
  </AboveNebula>
);

/**
 * Names the same tab as Dashboard itself, so the marked tab doesn't change when the loaded screen
 * takes over.
 */
const withTabs = (meanwhile: ReactNode) => <NightScreen tab="constellations">{meanwhile}</NightScreen>;

export const LaterDashboard = () => (
  <Later load={loadEntrance} frame={withTabs}>
    {({ Dashboard }) => <Dashboard />}
  </Later>
);

export const LaterDirectory = (props: ComponentProps<typeof DirectoryScreen>) => (
  <Later load={loadEntrance} frame={frame}>
    {({ DirectoryScreen }) => <DirectoryScreen {...props} />}
  </Later>
);

const withYou = (meanwhile: ReactNode) => <NightScreen tab="you">{meanwhile}</NightScreen>;

export const LaterYou = () => (
  <Later load={loadEntrance} frame={withYou}>
    {({ You }) => <You />}
  </Later>
);

const withInbox = (meanwhile: ReactNode) => <NightScreen tab="mentions">{meanwhile}</NightScreen>;

export const LaterInbox = () => (
  <Later load={loadEntrance} frame={withInbox}>
    {({ InboxScreen }) => <InboxScreen />}
  </Later>
);
