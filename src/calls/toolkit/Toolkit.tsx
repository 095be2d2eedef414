/*
 * Fills the stores with an invented call and then draws the real call screen from them. The
 * route's parameters travel as a string into an effect, `fill` turns them into people, a
 * conversation, tiles and a call, and the screen appears once its promise has resolved. People are
 * cut from one fixed list, first those in the room and then those who are still rung.
 */
import { useLocalSearchParams } from 'expo-router';
import { createLocalVideoTrack } from 'livekit-client';
import { useEffect, useState } from 'react';
import type { Call, Conversation, Person } from '@/core/records';
import { useSession } from '@/core/session';
import { rememberPeople } from '@/core/stores/people';
import { useStore } from '@/core/stores/store';
import { type CallTile, useCall } from '../engine/useCall';
import { CallScreen } from '../screen/CallScreen';

const NAMES = [
  'Maya Lindqvist',
  'Theo Marchetti',
  'Priya Raman',
  'Noor Haddad',
  'Ivo',
  'Kim Lee',
  'Ana de Souza',
  'Ren',
];
const people: Person[] = NAMES.map((displayName, at) => ({
  id: `person-${at}`,
  username: displayName.split(' ')[0]?.toLowerCase() ?? '',
  displayName,
  avatarVersion: null,
}));

type Asked = {
  /** How many others are in the room. */
  others?: string;
  ringing?: string;
  group?: string;
  /** Who has a camera, shares a screen, speaks or is muted: `me` and numbers, as `camera=me,0`. */
  camera?: string;
  screen?: string;
  speaking?: string;
  muted?: string;
  /** The seconds until a call with one person in it ends. */
  solo?: string;
};

/** The call screen as the address asks for it, such as `?group=1&others=3&ringing=1&speaking=0`. */
export function Toolkit() {
  const asked = useLocalSearchParams<Asked>();
  const [ready, setReady] = useState(false);
  // As a string, the parameters are compared by content: a new object with the same values doesn't
  // fill the stores again.
  const key = JSON.stringify(asked);
  useEffect(() => {
    fill(JSON.parse(key)).then(() => setReady(true));
  }, [key]);
  return ready && <CallScreen />;
}

async function fill(asked: Asked) {
  const me = useSession.getState().user?.id ?? 'me';
  const others = people.slice(0, Number(asked.others ?? 0));
  // Goes on where the joined ones stop: `others=3&ringing=1` puts persons 0 to 2 in the room and
  // rings person 3. Beyond the end of the list the slice just comes out shorter.
  const rung = people.slice(others.length, others.length + Number(asked.ringing ?? 0));
  // Presence alone counts, so `group=0` makes a group, too.
  const isGroup = asked.group !== undefined;
  rememberPeople(people);
  const [partner] = people;
  const chat = {
    id: 'toolkit',
    kind: isGroup ? 'group' : 'dm',
    partner: isGroup ? undefined : partner,
    name: isGroup ? 'Sunday hikes' : null,
    members: isGroup ? people.slice(0, 6) : [partner],
    memberCount: isGroup ? 7 : 2,
  } as Conversation;
  useStore.setState(({ conversations }) => ({ conversations: { ...conversations, toolkit: chat } }));

  // Compares whole entries between commas: `1` doesn't match `10`, and a space after a comma
  // prevents a match.
  const has = (list: string | undefined, who: string) => list?.split(',').includes(who) ?? false;
  // One local track serves all camera and screen tiles. It's created only if a parameter asks for
  // one, since that needs access to the camera.
  const video = asked.camera || asked.screen ? await createLocalVideoTrack() : null;
  const tileOf = (userId: string, who: string): CallTile => ({
    userId,
    local: who === 'me',
    camera: has(asked.camera, who) ? video : null,
    screen: has(asked.screen, who) ? video : null,
    micMuted: has(asked.muted, who),
    speaking: has(asked.speaking, who),
  });
  const now = Date.now();
  const call: Call = {
    id: 'toolkit',
    conversationId: 'toolkit',
    callerId: me,
    video: video !== null,
    status: others.length > 0 ? 'ongoing' : 'ringing',
    members: [
      { userId: me, state: 'joined' },
      ...others.map(({ id }) => ({ userId: id, state: 'joined' })),
      ...rung.map(({ id }) => ({ userId: id, state: 'ringing' })),
    ],
    answeredAt: others.length > 0 || asked.solo ? new Date(now - 754_000).toISOString() : null,
    createdAt: new Date(now - 12_000).toISOString(),
    soloEndsAt: asked.solo ? new Date(now + 1000 * Number(asked.solo)).toISOString() : null,
  };
  // Those who are rung get no tile. Everybody else but me is named by position, so `speaking=0`
  // means the first of the others.
  useCall.setState({
    call,
    tiles: [tileOf(me, 'me'), ...others.map(({ id }, at) => tileOf(id, String(at)))],
    cameraOn: has(asked.camera, 'me'),
    micOn: !has(asked.muted, 'me'),
  });
}
