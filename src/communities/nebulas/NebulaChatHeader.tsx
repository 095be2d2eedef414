import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isQuiet } from '@/core/nebulaSections';
import { onlineMembers } from '@/core/roles';
import { useUnreadTotal } from '@/core/stores/useUnreadTotal';
import { constellationHome, openCxSearch, openMembers } from '@/navigation';
import { inSentence } from '@/rules';
import { backOr } from '@/ui/backOr';
import { Text } from '@/ui/controls';
import { Emblem } from '@/ui/Emblem';
import { Icon } from '@/ui/Icon';
import { CountBadge } from '@/ui/night/CountBadge';
import { StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { openDmDock } from '../dock/dock';
import { HeaderButton } from './HeaderButton';
import type { NebulaProps, WideOptions } from './NebulaView';
import { openNebulaSheet } from './nebulaSheet';

/** `pins` leads to what is pinned here. */
type Props = NebulaProps & { pins: ReactNode };

export const NebulaChatHeader = ({ wide, ...props }: Props) =>
  wide ? <WideHeader wide={wide} {...props} /> : <PhoneHeader {...props} />;

function PhoneHeader({ c, n, pins }: Props) {
  const { top } = useSafeAreaInsets();
  const online = onlineMembers(c).length;
  return (
    <View style={[styles.phone, { paddingTop: top + 4 }]}>
      <HeaderButton
        icon="chevronLeft"
        size={24}
        label={`Back to ${c.name}`}
        onPress={() => backOr(constellationHome(c.id))}
      />
      <View style={styles.titles}>
        {/* It lies behind the texts, so that the pins can be pressed beside them. */}
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${n.name}, ${c.name}. Notifications`}
          onPress={() => openNebulaSheet(c.id, n.id)}
          style={({ pressed }) => [StyleSheet.absoluteFill, styles.title, pressed && styles.pressed]}
        />
        <View pointerEvents="box-none" style={styles.line}>
          <Name n={n} size={17} />
          {pins}
        </View>
        <Text size={12} numberOfLines={1} tone="muted" style={styles.about}>
          {inSentence(c.name)} · {online} online
        </Text>
      </View>
      <DockButton />
      <HeaderButton icon="search" label={`Search ${c.name}`} onPress={() => openCxSearch(c.id)} />
      <HeaderButton icon="groups" label="Members" onPress={() => openMembers(c.id)} />
    </View>
  );
}

/** Leads to my direct chats and groups. */
function DockButton() {
  const unread = useUnreadTotal();
  return (
    <HeaderButton
      label={`Your Quivel chats${unread > 0 ? `, ${unread} unread` : ''}`}
      onPress={() => openDmDock(false)}
    >
      <Emblem width={26} />
      <CountBadge count={unread} style={styles.badge} />
    </HeaderButton>
  );
}

function WideHeader({ c, n, pins, wide }: Props & { wide: WideOptions }) {
  const { membersShown, toggleMembers } = wide;
  return (
    <View style={styles.wide}>
      <View style={styles.titles}>
        <View style={styles.line}>
          <Name n={n} size={18} />
          {pins}
        </View>
        {n.topic && (
          <Text size={13} numberOfLines={1} tone="muted" style={styles.about}>
            {n.topic}
          </Text>
        )}
      </View>
      <HeaderButton
        icon="bell"
        label={`${n.name} notifications`}
        onPress={() => openNebulaSheet(c.id, n.id)}
      />
      <HeaderButton icon="search" label={`Search ${c.name}`} onPress={() => openCxSearch(c.id)} />
      <HeaderButton
        icon="groups"
        label={membersShown ? 'Hide members' : 'Show members'}
        selected={membersShown}
        onPress={toggleMembers}
      />
    </View>
  );
}

const Name = ({ n, size }: Pick<Props, 'n'> & { size: number }) => (
  <View pointerEvents="none" style={[styles.line, styles.name]}>
    <StarGlyph size={16} color={N.amber} />
    <Text
      size={size}
      weight="bold"
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
      accessibilityRole="header"
      style={styles.words}
    >
      {n.name}
    </Text>
    {isQuiet(n) && <Icon name="bellOff" size={14} color={N.faint} />}
  </View>
);

const styles = StyleSheet.create({
  phone: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 6,
    paddingBottom: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: N.line2,
  },
  wide: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingLeft: 16,
    paddingRight: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: N.line2,
  },
  titles: { flex: 1, minWidth: 0, minHeight: 48, justifyContent: 'center' },
  title: { borderRadius: 10 },
  pressed: { backgroundColor: N.card2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, minWidth: 0 },
  words: { flexShrink: 1 },
  about: { pointerEvents: 'none' },
  badge: { position: 'absolute', top: 2, right: 0 },
});
