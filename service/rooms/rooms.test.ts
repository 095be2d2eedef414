/*
 * Tests media rooms from end to end, with real sockets and WebRTC connections against a started
 * service. ring begins a call and yields its access, knock opens the room's socket and collects
 * what the server says, and visit adds a peer that counts the packets it receives. The people at
 * the other end are recorded ones, directed through the control routes. Most checks wait with
 * `eventually`, since news and media arrive on their own time.
 */
import { JoinRequest, SignalRequest, SignalResponse, WrappedJoinRequest } from '@livekit/protocol';
import { RTCPeerConnection } from 'werift';
import { WebSocket } from 'ws';
import type { Call } from '@/core/records';
import { eventually } from '../../test/client';
import { call, type SignedIn, signIn, start } from '../../test/visitors';

import { SILENCE } from './track';

type Access = { url: string; token: string; call: Call };

const control = async (name: string, body?: unknown) =>
  (await call(body ? 'POST' : 'GET', `/_controls/${name}`, body)).json;

async function ring(me: SignedIn, username: string): Promise<Access> {
  const { conversations } = (await me.ask('GET', '/conversations')).json;
  const chat = conversations.find(
    (one: { partner?: { username: string } }) => one.partner?.username === username,
  );
  return (await me.ask('POST', '/calls', { conversationId: chat.id, video: true })).json;
}

/**
 * Sockets and peers are gathered here as they are opened, so they are closed after each test even
 * when an expectation failed halfway.
 */
const opened: { close: () => void }[] = [];
afterEach(() => {
  for (const one of opened.splice(0)) one.close();
});

/** A socket into a room, and all that the server says there. */
async function knock({ url, token }: Access, about: ConstructorParameters<typeof JoinRequest>[0] = {}) {
  const joinRequest = new JoinRequest(about).toBinary();
  const request = Buffer.from(new WrappedJoinRequest({ joinRequest }).toBinary()).toString('base64url');
  const socket = new WebSocket(`${url}/rtc/v1?access_token=${token}&join_request=${request}`);
  opened.push(socket);
  const heard: SignalResponse['message'][] = [];
  // Listening starts before the socket opens, so the first message can't be missed.
  socket.on('message', (bytes: Buffer) => heard.push(SignalResponse.fromBinary(bytes).message));
  // Resolves in both cases: a refusal gives the error's text, which holds the HTTP status, so
  // tests can match on 401.
  const outcome = await new Promise<string>((resolve) => {
    socket.on('open', () => resolve('in'));
    socket.on('error', ({ message }) => resolve(message));
  });
  // Whoever got in waits for a first message, so callers can read heard[0] straight away. A
  // refused socket passes at once.
  await eventually(() => expect(outcome !== 'in' || heard.length > 0).toBe(true));
  return {
    outcome,
    heard,
    first: <Case extends string>(name: Case) => {
      const found = heard.find((message) => message.case === name);
      return found?.value as Extract<SignalResponse['message'], { case: Case }>['value'] | undefined;
    },
    say: (message: ConstructorParameters<typeof SignalRequest>[0]) =>
      socket.send(new SignalRequest(message).toBinary()),
  };
}

/** Somebody with a client that only listens and watches. */
async function visit(access: Access) {
  const room = await knock(access);
  const peer = new RTCPeerConnection({ iceServers: [], iceUseDefaultStunServer: false, iceUseIpv6: false });
  opened.push(peer);
  // `audio` and `video` count all packets, `words` only the audio packets longer than the silent
  // one. A muted person thus raises `audio` but not `words`.
  const got = { audio: 0, video: 0, words: 0 };
  peer.onTrack.subscribe((track) =>
    track.onReceiveRtp.subscribe(({ payload }) => {
      got[track.kind as 'audio' | 'video']++;
      if (track.kind === 'audio' && payload.length > SILENCE.length) got.words++;
    }),
  );
  // The first offer already has room for one sound and one picture, so the first track of each
  // kind needs no new section.
  for (const kind of ['audio', 'video'] as const) peer.addTransceiver(kind, { direction: 'recvonly' });
  let id = 0;
  let answered = 0;
  async function offer() {
    await peer.setLocalDescription(await peer.createOffer());
    room.say({
      message: { case: 'offer', value: { type: 'offer', sdp: peer.localDescription?.sdp, id: ++id } },
    });
    await eventually(() => {
      // Earlier answers stay in the list, so the newest is taken and its id has to be that of this
      // offer.
      const answer = room.heard.findLast((message) => message.case === 'answer');
      expect(answer?.value).toMatchObject({ id });
    });
    const answer = room.heard.findLast((message) => message.case === 'answer')?.value as { sdp: string };
    await peer.setRemoteDescription({ type: 'answer', sdp: answer.sdp });
    // Marks how far the news has been dealt with. followed looks only behind this mark, so an old
    // request for sections can't satisfy it.
    answered = room.heard.length;
  }
  await offer();
  await eventually(() => expect(peer.connectionState).toBe('connected'));
  return {
    ...room,
    got,
    /** The server can't offer: it asks for an offer when there is more to hear or see. */
    async followed() {
      await eventually(() =>
        expect(room.heard.slice(answered).map((message) => message.case)).toContain(
          'mediaSectionsRequirement',
        ),
      );
      // One requirement is met by one new offer, so followed has to be called again for each later
      // change of tracks.
      await offer();
    },
  };
}

test('whoever picks up is heard and seen, and nobody else comes in', async () => {
  await start();
  const [maya, theo] = [await signIn('maya'), await signIn('theo')];
  const access = await ring(maya, 'kofi');
  const room = await visit(access);
  expect(room.first('join')?.participant).toMatchObject({
    identity: maya.id,
    permission: { canPublish: true },
  });
  // No call is named, so the control takes the one that rings for kofi.
  await control('caller', { username: 'kofi', camera: true });
  await room.followed();
  // Taking the smaller count makes sure that sound and picture both flow.
  await eventually(() => expect(Math.min(room.got.audio, room.got.video)).toBeGreaterThan(20));
  expect((await control('rooms')).rooms).toEqual([
    {
      room: access.call.id,
      people: [
        { username: 'maya', isRecorded: false, isReached: true, publishes: [] },
        expect.objectContaining({
          username: 'kofi',
          publishes: [
            { what: 'microphone', muted: false },
            { what: 'camera', muted: false },
          ],
        }),
      ],
    },
  ]);

  const elsewhere = await ring(theo, 'maya');
  // The end of the token belongs to its signature: what it says stays readable, but it no longer
  // fits the key.
  const forged = { ...access, token: `${elsewhere.token.slice(0, -4)}AAAA` };
  expect((await knock(forged)).outcome).toMatch('401');

  // The entry is held halfway, so that theo's leaving falls between his knock and the answer to
  // it. Waiting for the log entry makes sure that the knock has arrived before he leaves. The call
  // being over by then, he must be refused although his token was good when he knocked.
  await control('answer', { method: 'JOIN', path: '/rooms/*', hold: 'door' });
  const entering = knock(elsewhere);
  await eventually(async () =>
    expect((await control('log')).entries.at(-1)).toMatchObject({ method: 'JOIN' }),
  );
  await theo.ask('POST', `/calls/${elsewhere.call.id}/leave`);
  await control('release', { hold: 'door' });
  expect((await entering).outcome).toMatch('401');
});

test('who loses the network comes back to what they missed, and who stays away has left', async () => {
  await start();
  const maya = await signIn('maya');
  const access = await ring(maya, 'kofi');
  await control('caller', { username: 'kofi' });
  const { first } = await visit(access);
  await control('set', { lostCallMs: 600 });
  // A client proves which connection it takes up again by the sid that it got on joining, so it is
  // kept before the cut.
  const participantSid = first('join')?.participant?.sid;
  await control('cut-room', { username: 'maya' });
  // This happens while maya is cut off and is what she has to be told on her return.
  await control('caller', { username: 'kofi', muted: true });
  const again = await knock(access, { reconnect: true, participantSid });
  // A resumed connection is greeted with `reconnect`, not with a second `join`.
  expect(again.heard[0]?.case).toBe('reconnect');
  await eventually(() =>
    expect(again.first('update')?.participants[0]).toMatchObject({ tracks: [{ muted: true }] }),
  );

  await control('cut-room', { username: 'maya' });
  // This time nobody returns within lostCallMs. The call ends, and the same sid that worked before
  // is now refused.
  await eventually(async () => expect((await maya.ask('GET', '/calls/active')).json.calls).toHaveLength(0));
  expect((await knock(access, { reconnect: true, participantSid })).outcome).toMatch('401');
});

test('who vanishes without a word has left, too', async () => {
  await start({ silentMs: 300, lostCallMs: 200 });
  const maya = await signIn('maya');
  // The socket stays open, but visit sends nothing after its offer. Only the short silentMs can
  // reveal that she is gone, after which lostCallMs ends the call.
  await visit(await ring(maya, 'kofi'));
  await eventually(async () => expect((await maya.ask('GET', '/calls/active')).json.calls).toHaveLength(0));
});

test('the end of a call is told before its room closes', async () => {
  await start();
  const [maya, kofi] = [await signIn('maya'), await signIn('kofi')];
  const access = await ring(maya, 'kofi');
  const room = await visit(access);
  await kofi.ask('POST', `/calls/${access.call.id}/decline`);
  expect((await maya.ask('GET', '/calls/active')).json.calls).toHaveLength(0);
  // Read right after the list of calls came back empty: the call is over for the API while the
  // room hasn't yet said goodbye.
  expect(room.first('leave')).toBeUndefined();
  await eventually(() => expect(room.first('leave')).toMatchObject({ reason: 5, action: 0 }));
  expect((await control('rooms')).rooms).toEqual([]);
});

test('whom a moderator muted is heard by nobody, also when they come back, until the mute is lifted', async () => {
  await start();
  const [maya, kofi, lena] = [await signIn('maya'), await signIn('kofi'), await signIn('lena')];
  const { constellations } = (await maya.ask('GET', '/constellations')).json;
  const street = `/constellations/${constellations[0].id}`;
  const detail = async () => (await maya.ask('GET', street)).json.constellation;
  const voice = `${street}/nebulas/${(await detail()).voice[0].nebulaId}/voice`;
  const room = await visit((await maya.ask('POST', voice)).json);
  const mute = (by: SignedIn, muted: boolean) =>
    by.ask('POST', `${voice}/mute`, { userId: kofi.id, muted }).then(({ status }) => status);
  // Counts from the moment of the call, so words heard earlier don't help: 20 more have to come.
  const speaks = async () => {
    const { words } = room.got;
    await eventually(() => expect(room.got.words).toBeGreaterThan(words + 20));
  };
  const isSilent = async () => {
    const { audio, words } = room.got;
    // Waiting for 100 further audio packets shows that the stream still runs. Without it, a broken
    // connection would pass for a mute.
    await eventually(() => expect(room.got.audio).toBeGreaterThan(audio + 100));
    expect(room.got.words).toBe(words);
  };

  // kofi isn't being rung here, so `with` is needed to find the call that maya is in.
  await control('caller', { username: 'kofi', with: 'maya' });
  await room.followed();
  await speaks();
  // Neither another member nor kofi himself may mute him, only maya. The requests run one after
  // the other, so both refusals come before the mute takes hold.
  expect([await mute(lena, true), await mute(kofi, true), await mute(maya, true)]).toEqual([403, 403, 204]);
  expect((await detail()).voice[0].muted).toEqual([kofi.id]);
  await isSilent();

  await control('caller', { username: 'kofi', with: 'maya', leaves: true });
  // The list names only people who are present. The mute itself outlasts the leaving, as the same
  // check after his return shows.
  expect((await detail()).voice[0].muted).toEqual([]);
  // His leaving, too, asks for a new offer, which frees the section for the track that he
  // publishes on his return.
  await room.followed();
  await control('caller', { username: 'kofi', with: 'maya' });
  await room.followed();
  expect((await detail()).voice[0].muted).toEqual([kofi.id]);
  await isSilent();
  await mute(maya, false);
  await speaks();

  await control('caller', { username: 'kofi', screen: true, with: 'maya' });
  await eventually(async () =>
    expect((await detail()).voice[0]).toMatchObject({ live: true, sharing: [kofi.id] }),
  );
  await maya.ask('POST', `${voice}/disconnect`, { userId: kofi.id });
  // Throwing him out also takes his screen away, so the room is no longer live although maya is
  // still in it.
  expect((await detail()).voice[0]).toMatchObject({ live: false, sharing: [] });
});
