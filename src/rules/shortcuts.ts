/** What a hardware keyboard can ask for. */
export const KEY_COMMAND_IDS = [
  'quick',
  'shortcuts',
  'newMessage',
  'find',
  'editLast',
  'escape',
  'prevNebula',
  'nextNebula',
] as const;

/**
 * Derived from the list, so adding an id there widens the type too.
 */
export type KeyCommandId = (typeof KEY_COMMAND_IDS)[number];

/**
 * Both the device asking for help and the one a line can be limited to.
 */
type Device = 'desktop' | 'tablet';

/** What the device calls its modifier keys. */
export type KeyNames = { mod: string; alt: string };

/** `keys` holds alternatives, each a list of keys pressed together. */
export type ShortcutLine = { what: string; keys: string[][] };
export type ShortcutSection = { title: string; lines: ShortcutLine[] };

/** The shortcuts that work on a device, for its help. */
export function shortcutSections(device: Device, names: KeyNames): ShortcutSection[] {
  // A line without `only` takes the current device as its default and so passes the filter. The
  // map then drops `only`, which callers never see. Sections left empty go last: a tablet keeps 3
  // of the 7 chat lines, and loses the photo viewer and Watch Together altogether, since their
  // lines are all for the desktop.
  return shortcutTable(names)
    .map(({ title, lines }) => ({
      title,
      lines: lines.filter(({ only = device }) => only === device).map(({ what, keys }) => ({ what, keys })),
    }))
    .filter(({ lines }) => lines.length > 0);
}

/**
 * Leaving `only` out means that the line holds for both devices.
 */
type TableSection = { title: string; lines: (ShortcutLine & { only?: Device })[] };

/**
 * A function rather than a constant, since the names of the modifier keys are written into the
 * lines. [[mod, 'K']] is one combination pressed together, while [['←'], ['J']] offers two single
 * keys. Sections and lines appear in the order written here. This is wording for the help and
 * binds no keys itself.
 */
const shortcutTable = ({ mod, alt }: KeyNames): TableSection[] => [
  {
    title: 'Anywhere',
    lines: [
      { what: 'Jump to a chat, friend, constellation or setting', keys: [[mod, 'K']] },
      { what: 'Show keyboard shortcuts', keys: [[mod, '/']] },
      { what: 'New message', keys: [[mod, 'N']], only: 'tablet' },
      { what: 'Close a menu, dialog or panel', keys: [['Esc']] },
    ],
  },
  {
    title: 'In a chat',
    lines: [
      { what: 'Send', keys: [['Enter']], only: 'desktop' },
      { what: 'New line', keys: [['Shift', 'Enter']], only: 'desktop' },
      { what: 'Edit your last message (message box empty)', keys: [['↑']] },
      { what: 'Cancel a reply', keys: [['Esc']] },
      { what: 'Pick someone to @mention', keys: [['↑'], ['↓'], ['Enter']], only: 'desktop' },
      { what: 'Search this chat', keys: [[mod, 'F']] },
      { what: 'Jump to the newest message (message list focused)', keys: [['End']], only: 'desktop' },
    ],
  },
  {
    title: 'Constellations',
    lines: [
      {
        what: 'Previous or next nebula',
        keys: [
          [alt, '↑'],
          [alt, '↓'],
        ],
      },
    ],
  },
  {
    title: 'Photo viewer',
    lines: [
      { what: 'Previous or next photo', keys: [['←'], ['→']], only: 'desktop' },
      { what: 'Zoom in, zoom out, fit', keys: [['+'], ['−'], ['0']], only: 'desktop' },
      { what: 'Close', keys: [['Esc']], only: 'desktop' },
    ],
  },
  {
    title: 'Watch Together (full screen)',
    lines: [
      { what: 'Play or pause', keys: [['Space'], ['K']], only: 'desktop' },
      { what: 'Back 10 seconds', keys: [['←'], ['J']], only: 'desktop' },
      { what: 'Forward 10 seconds', keys: [['→'], ['L']], only: 'desktop' },
    ],
  },
];
