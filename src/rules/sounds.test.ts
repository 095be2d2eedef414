/*
 * Pins how missing and unlisted ids resolve in each phone sound list.
 */
import { phoneConstellationSound, phoneMessageSound, phoneRingtone } from './sounds';

test('unknown, retired and missing choices fall back to a sound on offer', () => {
  // Null gets the chime, yet the id 'chime' isn't in the message list and so gets mmHm.
  expect([null, 'chime', 'MmHm', 'hollowWood'].map((id) => phoneMessageSound(id).id)).toEqual([
    'chime',
    'mmHm',
    'mmHm',
    'hollowWood',
  ]);
  expect([null, '', 'mmHm', 'ember'].map((id) => phoneConstellationSound(id).id)).toEqual([
    'skyLantern',
    'skyLantern',
    'skyLantern',
    'ember',
  ]);
  expect(phoneRingtone('glowBells').id).toBe('doowop');
});
