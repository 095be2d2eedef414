/*
 * Shows the first invite link with ways to copy, share and turn it off, and a choice of lifetimes
 * that makes another. What it shows depends on `links`: undefined while they are awaited, an empty
 * list when none works, otherwise the first entry. Making, sharing and turning off are the
 * caller's functions, so the card changes only when new `links` come in.
 */
import { StyleSheet, View } from 'react-native';
import { haptic } from '@/core/device/haptic';
import { byPress } from '@/platform/buttons';
import { DEFAULT_LINK_LIFETIME, LINK_LIFETIMES } from '@/rules/constellations';
import { constellationLink } from '@/rules/inviteLinks';
import { Text, TextButton } from '@/ui/controls';
import { Caps } from '@/ui/night/Caps';
import { Card } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { N } from '@/ui/night/palette';
import { Segmented } from '@/ui/night/Segmented';
import { useStrongEdge } from '@/ui/night/useStrongEdge';
import { Awaited } from '../kit/Awaited';
import { currentLine, lifetimeOf } from './links';
import type { Links } from './useLinks';

/** As wide as their names need. */
const LIFETIMES = LINK_LIFETIMES.map(({ id, name }) => ({ id, name, flex: name.length + 2 }));

/** The newest link, and how to make another. */
export function CurrentLink({ links, busy, make, copy, share, turnOff, ...asked }: Links) {
  const edge = useStrongEdge();
  // Relies on the list having the newest link first. It is undefined both for an empty list and
  // while the links are awaited, so the markup below asks for `links` itself to tell the two
  // apart.
  const link = links?.[0];
  return (
    <Card style={styles.card}>
      <Caps>Invite link</Caps>
      {link ? (
        <>
          <View style={[styles.box, edge]}>
            <Text selectable size={15} weight="medium" numberOfLines={1} style={styles.link}>
              {constellationLink(link.code)}
            </Text>
            <NightButton label="Copy" accessibilityLabel="Copy the link" onPress={() => copy(link)} />
          </View>
          <Text size={13} tone="muted">
            {currentLine(link)}
          </Text>
          <TextButton
            compact
            tone="danger"
            label="Turn off this link"
            onPress={() => turnOff(link)}
            style={styles.end}
          />
        </>
      ) : links ? (
        <Text size={14} tone="ink2">
          No working links. Pick how long one works to make it.
        </Text>
      ) : (
        <View style={styles.awaited}>
          <Awaited {...asked} />
        </View>
      )}
      <Caps style={styles.caption}>Expires after</Caps>
      <View {...byPress}>
        <Segmented
          label="Expires after"
          options={LIFETIMES}
          value={link ? lifetimeOf(link) : DEFAULT_LINK_LIFETIME}
          onChange={(lifetime) => {
            // A press here isn't a setting to be saved later: it makes a link at once. The marked
            // lifetime follows from the link on show, or is the default when there is none, so it
            // moves only when the new link has become the first.
            haptic.select();
            make(lifetime);
          }}
        />
      </View>
      <Text size={12} tone="faint">
        Picking a time makes a new link. Old links keep working until they run out or you turn them off.
      </Text>
      {link ? (
        <NightButton height={50} label="Share link" icon="share" busy={busy} onPress={() => share(link)} />
      ) : (
        <NightButton
          height={50}
          label="Make a link"
          busy={busy}
          onPress={() => make(DEFAULT_LINK_LIFETIME)}
        />
      )}
    </Card>
  );
}

/**
 * The radius of 26 is half the box's minimum height of 52, which gives it round ends. `flex: 1`
 * and `minWidth: 0` let a long link be cut off on its one line, so that Copy keeps its room. `end`
 * keeps the button for turning off as narrow as its label.
 */
const styles = StyleSheet.create({
  card: { padding: 14, gap: 10 },
  /** As high as a link and what stands below it, so that nothing moves as it comes. */
  awaited: { minHeight: 113, justifyContent: 'center' },
  end: { alignSelf: 'flex-start' },
  caption: { paddingTop: 6 },
  box: {
    minHeight: 52,
    paddingLeft: 14,
    paddingRight: 4,
    borderRadius: 26,
    borderWidth: 1,
    borderColor: N.edge,
    backgroundColor: N.bg,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  link: { flex: 1, minWidth: 0 },
});
