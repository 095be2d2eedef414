/*
 * Checks how many lines of help each device gets, by section.
 */
import { shortcutSections } from './shortcuts';

const names = { mod: 'Ctrl', alt: 'Option' };

test.each([
  ['tablet', ['Anywhere 4', 'In a chat 3', 'Constellations 1']],
  [
    'desktop',
    ['Anywhere 3', 'In a chat 7', 'Constellations 1', 'Photo viewer 3', 'Watch Together (full screen) 3'],
  ],
] as const)('a %s hears only of shortcuts that it has', (device, expected) => {
  const sections = shortcutSections(device, names);
  expect(sections.map(({ title, lines }) => `${title} ${lines.length}`)).toEqual(expected);
  // This section is third on both devices. Its arrows are two alternatives, each pressed with the
  // alt key under the name passed in.
  expect(sections[2]?.lines).toEqual([
    {
      what: 'Previous or next nebula',
      keys: [
        ['Option', '↑'],
        ['Option', '↓'],
      ],
    },
  ]);
});
