/*
 * Runs featured over a table of tiles, each row with the user id and the kind of video it should
 * give. The rows cover its order of preference: a shared screen, then a camera, then a voice, with
 * the speaker first among equals and the local tile left out. Tracks are empty objects, because
 * featured only asks whether there is one.
 */
import type { CallVideoTrack } from '@/platform/callVideoProps';
import { callTile as tile } from '../../../test/records';
import type { CallTile } from '../engine/useCall';
import { featured } from './featured';

const video = {} as CallVideoTrack;

test.each<[string, CallTile[], string | undefined, 'screen' | 'camera' | null]>([
  ['nobody', [], undefined, null],
  [
    'never me, whatever I show',
    [tile('me', { camera: video, screen: video, speaking: true })],
    undefined,
    null,
  ],
  [
    'a shared screen before a camera',
    [tile('me'), tile('a', { camera: video, speaking: true }), tile('b', { screen: video })],
    'b',
    'screen',
  ],
  [
    'of two cameras, the one whose person speaks',
    [tile('me'), tile('a', { camera: video }), tile('b', { camera: video, speaking: true })],
    'b',
    'camera',
  ],
  [
    'a silent camera before somebody who only speaks',
    [tile('me'), tile('a', { speaking: true }), tile('b', { camera: video })],
    'b',
    'camera',
  ],
  ['who speaks, without any video', [tile('me'), tile('a'), tile('b', { speaking: true })], 'b', null],
])('%s', (_, tiles, who, how) => {
  const { tile, video } = featured(tiles);
  expect([tile?.userId, video]).toEqual([who, how]);
});
