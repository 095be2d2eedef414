/*
 * Shows the building blocks of the night side, first those that stand still and then those that
 * open over others. The upper part keeps a few values in state that several controls share. The
 * lower part opens a menu, a sheet, a dock and two prompts, and writes what the menu and prompts
 * answered into one line of text. All of it stands inside the night override, so it looks the same
 * whichever theme was chosen.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import { Text } from '../controls';
import { Icon } from '../Icon';
import { AskTextHost } from '../night/AskTextHost';
import { askPassword, askText } from '../night/askText';
import { Caps } from '../night/Caps';
import { Card, IconBox, Row } from '../night/Card';
import { Chip, ChipRow } from '../night/Chip';
import { ContextMenuHost } from '../night/ContextMenuHost';
import { CountBadge } from '../night/CountBadge';
import { measure, openContextMenu } from '../night/contextMenu';
import { Glyph } from '../night/glyphs';
import { InlineSheet } from '../night/InlineSheet';
import { MemberLine } from '../night/MemberLine';
import { NightButton } from '../night/NightButton';
import { NightCenter } from '../night/NightCenter';
import { NightField, SearchBox } from '../night/NightField';
import { NightHeader } from '../night/NightHeader';
import { Handle, NightModal } from '../night/NightModal';
import { N } from '../night/palette';
import { Radio } from '../night/Radio';
import { AmberSegmented, Segmented } from '../night/Segmented';
import { Toggle } from '../night/Toggle';
import { ThemeOverride } from '../theme';

/**
 * The ids are what the state holds and the names are what is read. Only the week has a flex of its
 * own, to show segments of unequal width.
 */
const SPANS = [
  { id: 'day', name: 'Day' },
  { id: 'week', name: 'Week', flex: 2 },
  { id: 'month', name: 'Month' },
];

/**
 * The override also wraps NightSheets with its hosts, so what opens from there finds the night
 * mode too. Without it, parts that ask for the theme would follow the user's choice on a night
 * ground.
 */
export function NightKit() {
  // Has to be one of the ids in SPANS. Both segmented controls show it, so choosing in one moves
  // the other.
  const [span, setSpan] = useState('week');
  // Shared by the two toggles, "Sounds" and "Amber", which therefore change together. The radios
  // have fixed values.
  const [on, setOn] = useState(true);
  // The first search box and the "Name" field both show this, so typing in one is seen in the
  // other.
  const [text, setText] = useState('Night');
  return (
    <ThemeOverride mode="night">
      <View style={styles.page}>
        <NightHeader
          title="Night Owls"
          subtitle="12 members"
          onBack={() => {}}
          right={<CountBadge count={4} />}
        />
        <NightHeader overlay close title="Members" onBack={() => {}} />
        <View style={styles.row}>
          <NightButton label="Amber" icon="plus" />
          <NightButton kind="quiet" label="Quiet" />
          <NightButton kind="danger" label="Danger" icon="trash" />
          <NightButton kind="outline" label="Outline" />
          <NightButton kind="amberOutline" label="Amber outline" />
          <NightButton busy label="Busy" />
          <NightButton disabled label="Disabled" />
          <NightButton kind="green" height={50} label="Join voice" icon="phone" />
        </View>
        <ChipRow>
          <Chip on label="Chosen" onPress={() => {}} />
          <Chip label="Choice" onPress={() => {}} />
          <Chip tag label="#music" />
          <Chip tag label="#games" onRemove={() => {}} />
          <Chip dashed label="+ Add a tag" onPress={() => {}} />
          <Chip label="Far to the right" />
        </ChipRow>
        <Segmented label="Span" options={SPANS} value={span} onChange={setSpan} />
        <AmberSegmented label="Span" options={SPANS} value={span} onChange={setSpan} bg={N.card} />
        <SearchBox value={text} onChange={setText} placeholder="Search constellations" />
        <SearchBox focusRing value="" onChange={setText} placeholder="Search constellations" />
        <NightField count label="Name" max={40} value={text} onChangeText={setText} />
        <NightField multiline count label="About" max={300} placeholder="What is it for?" />
        <Caps>Settings</Caps>
        <Card>
          <Row
            chevron
            icon={
              <IconBox>
                <Glyph name="shield" />
              </IconBox>
            }
            label="Roles"
            detail="4"
            onPress={() => {}}
          />
          <Row
            label="Sounds"
            sub="Also while I'm away"
            right={<Toggle value={on} onChange={setOn} label="Sounds" />}
          />
          <Row label="Amber" right={<Toggle amber value={on} onChange={setOn} label="Amber" />} />
          <Row disabled label="Everyone" right={<Radio on />} onPress={() => {}} />
          <Row label="Nobody" right={<Radio on={false} />} onPress={() => {}} />
          <Row
            danger
            last
            icon={
              <IconBox danger>
                <Icon name="trash" size={18} color={N.redText} />
              </IconBox>
            }
            label="Delete the constellation"
            onPress={() => {}}
          />
        </Card>
        <View style={styles.row}>
          <CountBadge count={3} />
          <CountBadge count={120} />
          <CountBadge mention count={1} />
          <CountBadge mention count={12} />
          <MemberLine members={1} online={0} />
          <MemberLine members={248} online={31} extra="3 in voice" />
        </View>
        <NightSheets />
      </View>
    </ThemeOverride>
  );
}

/**
 * The prompts and the menu are opened by plain calls that give a promise, and their hosts are
 * mounted at the end of this component. The sheet and the dock work the other way: they are always
 * in the tree and follow a flag.
 */
function NightSheets() {
  // Goes back to false in two ways, by the sheet's own closing and by the "Done" button in its
  // footer.
  const [sheet, setSheet] = useState(false);
  const [dock, setDock] = useState(false);
  // Null means that no answer was given and reads "none". A text is put in quotes, so an empty
  // answer still looks different from none at all.
  const [answer, setAnswer] = useState<string | null>('nothing yet');
  // Points at the view around the message, whose place the menu needs. That view is marked as not
  // collapsable, since Android may otherwise leave out a plain wrapper and there would be nothing
  // to measure.
  const message = useRef<View>(null);
  // The same element is drawn in the page and handed to the menu, so the two can't come to differ.
  const preview = (
    <View style={styles.message}>
      <Text>Anyone up for a game tonight?</Text>
    </View>
  );

  // The count is the number of fillers between four fixed items: 0 gives a menu of 4 and 16 gives
  // one of 20, to see a short and a long one.
  async function openMenu(count: number) {
    // Measured at each press and not kept, because the message moves when the page scrolls or
    // wraps differently.
    const anchor = await measure(message.current);
    // Without a place there is no menu, and the line with the last answer stays as it was.
    if (!anchor) return;
    // The index makes the keys unique, from more0 up to more15 in the long menu.
    const more = Array.from({ length: count }, (_, at) => ({
      key: `more${at}`,
      label: `Another thing ${at}`,
    }));
    // Each fixed item shows another trait: an icon, a disabled state, a detail with a chevron, and
    // a dangerous one in a section of its own. The fillers go before the last, so that the section
    // stays at the end however long the menu is.
    const items = [
      { key: 'reply', label: 'Reply', icon: <Icon name="reply" size={18} color={N.ink} /> },
      { key: 'copy', label: 'Copy text', icon: <Icon name="copy" size={18} color={N.ink} />, disabled: true },
      { key: 'mute', label: 'Mute', detail: 'Until morning', chevron: true },
      ...more,
      { key: 'ban', label: 'Ban', detail: 'From here', danger: true, section: 'Moderation' },
    ];
    // The picked emoji is also one of the six on offer, so the row has one that is already chosen.
    const reactions = { emojis: ['❤️', '👍', '😂', '😮', '😢', '🔥'], picked: ['👍'], more: true };
    // Waits for as long as the menu is open. The result is a text or null, just as with the
    // prompts, so all of them can share one state.
    setAnswer(await openContextMenu(anchor, preview, items, reactions));
  }

  // A fragment and not a view, so that these parts are children of the page and get its gap of 16
  // between them. The dock stands inside the small screen, while the sheet and the hosts stand
  // outside it.
  return (
    <>
      <View ref={message} collapsable={false}>
        {preview}
      </View>
      <View style={styles.row}>
        <NightButton label="Open the menu" onPress={() => openMenu(0)} />
        <NightButton label="Open a long menu" onPress={() => openMenu(16)} />
        <NightButton label="Open the sheet" onPress={() => setSheet(true)} />
        <NightButton label="Open the dock" onPress={() => setDock(true)} />
        <NightButton
          label="Ask a text"
          onPress={async () => setAnswer(await askText('New category', { placeholder: 'Its name' }))}
        />
        <NightButton label="Ask the password" onPress={async () => setAnswer(await askPassword())} />
      </View>
      <Text>Answer: {answer === null ? 'none' : `“${answer}”`}</Text>
      <View style={styles.screen}>
        <NightCenter>
          <Text tone="muted">A screen</Text>
        </NightCenter>
        <InlineSheet float open={dock} onClose={() => setDock(false)} style={styles.dock}>
          <Handle />
          <Text>The dock</Text>
          <ScrollView style={styles.list}>
            {Array.from('abcdefghijkl', (letter) => (
              <Row key={letter} label={`Row ${letter}`} />
            ))}
          </ScrollView>
        </InlineSheet>
      </View>
      <NightModal
        visible={sheet}
        onClose={() => setSheet(false)}
        accessibilityLabel="A sheet"
        footer={<NightButton label="Done" onPress={() => setSheet(false)} />}
      >
        <Text display size={20}>
          A sheet
        </Text>
      </NightModal>
      <AskTextHost />
      <ContextMenuHost />
    </>
  );
}

/**
 * The screen has a fixed height and cuts off what goes past its rounded edges, so the dock stays
 * within it. The list is held to 150 points so that its twelve rows have something to scroll.
 */
const styles = StyleSheet.create({
  page: { backgroundColor: N.bg, padding: 18, gap: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  message: { backgroundColor: N.card2, borderRadius: 16, padding: 14 },
  screen: { height: 320, backgroundColor: N.deep, borderRadius: 18, overflow: 'hidden' },
  list: { height: 150 },
  dock: { backgroundColor: N.card, borderRadius: 24, padding: 14, gap: 12, bottom: 8 },
});
