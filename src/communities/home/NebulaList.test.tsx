/*
 * Renders NebulaList with small made-up constellations and checks what its rows say, in their
 * accessibility labels and in the text on them. The builders fill in plain defaults, so that a
 * case states only what differs. The stores outlive a render, which is why the call and the people
 * are set again before each test.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { type CurrentCall, noCall, useCall } from '@/calls/engine/useCall';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import type { Person } from '@/core/records';
import { useStore } from '@/core/stores/store';
import { NebulaList } from './NebulaList';

const NAMES = ['Ann', 'Ben', 'Cleo', 'Dag', 'Elif', 'Finn', 'Gus', 'Hana'];
/**
 * The name is the id, too, so userIds can be cut straight from NAMES.
 */
const people = NAMES.map(
  (displayName) => ({ id: displayName, username: displayName, displayName }) as Person,
);

const nebula = (name: string, about: Partial<Nebula> = {}) =>
  ({
    id: name,
    name,
    kind: 'text',
    categoryId: null,
    position: 0,
    visibility: 'everyone',
    unreadCount: 0,
    mentionCount: 0,
    mutedUntil: null,
    readOnly: false,
    ...about,
  }) as Nebula;

const detail = (about: object) =>
  ({
    id: 'cx',
    roles: [{ id: 'crew', name: 'Crew' }],
    categories: [],
    nebulas: [],
    voice: [],
    ...about,
  }) as unknown as ConstellationDetail;

const show = (about: object, dense = false) =>
  render(<NebulaList c={detail(about)} dense={dense} onOpen={() => {}} />);
/**
 * Headings of categories are buttons as well, so their labels are in this list along with those of
 * the nebulas.
 */
const rows = () => screen.getAllByRole('button').map((row) => row.props.accessibilityLabel);

beforeEach(() => {
  // One test below puts me into voice, and that must not reach the next.
  useCall.setState(noCall);
  useStore.setState({ people: Object.fromEntries(people.map((person) => [person.id, person])) });
});

const MUTED = { mutedUntil: '2099-12-31T00:00:00Z' };

// Each case names the nebula's fields, the whole label and the text on the row. The label keeps
// the exact 150 where the row shows '99+', and 3 mentions win over 12 unread messages.
test.each([
  ['news', { unreadCount: 150 }, 'talk, 150 new', '99+'],
  ['mentions before news', { unreadCount: 12, mentionCount: 3 }, 'talk, 3 mentions of you', '@3'],
  ['mentions, though muted', { ...MUTED, mentionCount: 2 }, 'talk, 2 mentions of you, muted', '@2'],
  [
    'who may see it before who may write',
    { visibility: 'roles', roleIds: ['crew'], readOnly: true },
    'talk, read only, only Crew',
    'Crew',
  ],
])('a row tells %s', (_, about, label, text) => {
  show({ nebulas: [nebula('talk', about as Partial<Nebula>)] });
  expect(rows()).toEqual([label]);
  // Parts such as LockBadge are hidden from screen readers, so the search has to include hidden
  // elements.
  expect(screen.getByText(text, { includeHiddenElements: true })).toBeTruthy();
});

test('a muted row counts no news', () => {
  show({ nebulas: [nebula('talk', { ...MUTED, unreadCount: 7 })] });
  expect(screen.queryByText('7')).toBeNull();
});

test('a category stays folded, and tells of news inside', () => {
  const about = {
    categories: [{ id: 'c', name: 'Shore', position: 0, visibility: 'everyone', roleIds: [] }],
    nebulas: [nebula('talk', { ...MUTED, unreadCount: 1, categoryId: 'c' })],
  };
  // The list is folded, taken down and drawn again as a dense one: the fold must outlast the
  // component and hold in both forms. The single unread message is in a muted nebula, and the
  // heading tells of it all the same.
  const { unmount } = show(about);
  fireEvent.press(screen.getByLabelText('Shore, open'));
  expect(rows()).toEqual(['Shore, folded, new messages inside']);
  unmount();
  show(about, true);
  expect(rows()).toEqual(['Shore, folded, new messages inside']);
});

describe('a voice nebula', () => {
  // voice(5) puts Ann to Elif into Deck; about replaces single fields of that entry.
  const voice = (count: number, about: object = {}) => ({
    nebulas: [nebula('Deck', { kind: 'voice' })],
    voice: [
      { nebulaId: 'Deck', userIds: NAMES.slice(0, count), live: false, sharing: [], muted: [], ...about },
    ],
  });
  const texts = (text: RegExp) => screen.queryAllByText(text, { includeHiddenElements: true }).length;

  // With several sharing, the label names the first in sharing, Ben, though Ann comes first in
  // userIds. The empty case has no voice entry at all.
  test.each([
    ['names the first', voice(5), 'Deck, voice, 5 in voice. Ann, Ben, Cleo and 2 others in Deck'],
    [
      'tells who shares',
      voice(2, { sharing: ['Ben'] }),
      'Deck, voice, 2 in voice. Ben is sharing their screen',
    ],
    [
      'tells of several',
      voice(2, { sharing: ['Ben', 'Ann'], live: true }),
      'Deck, voice, 2 in voice, live. Ben is sharing a screen',
    ],
    ['is empty', { nebulas: voice(0).nebulas }, 'Deck, voice, nobody in it'],
  ])('%s', (_, about, label) => {
    show(about);
    expect(rows()).toEqual([label]);
  });

  test('folds many faces, unless I talk there', () => {
    show(voice(5));
    expect(texts(/^\+2$/)).toBe(1);
    screen.unmount();
    useCall.setState({ voice: { nebulaId: 'Deck' } as CurrentCall['voice'] });
    show(voice(5));
    expect(texts(/^\+2$/)).toBe(0);
  });

  test('lists six in a narrow column', () => {
    // Of eight people, Gus and Hana are left for 'and 2 more'.
    show(voice(8), true);
    expect([texts(/^(Ann|Ben|Cleo|Dag|Elif|Finn)$/), texts(/^and 2 more$/)]).toEqual([6, 1]);
  });
});
