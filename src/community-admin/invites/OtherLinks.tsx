/*
 * Draws the links after the current one as rows of a card, each with its address, a line on its
 * use and buttons to copy it or turn it off. It keeps no state: both actions come from `useLinks`,
 * and a row goes once the list passed in no longer holds its link.
 */
import { StyleSheet, View } from 'react-native';
import type { InviteLink } from '@/core/constellationRecords';
import { firstNameOf } from '@/core/format';
import { monthDay } from '@/rules';
import { constellationLink } from '@/rules/inviteLinks';
import { IconButton, Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { N } from '@/ui/night/palette';
import { Section } from '../kit/Section';
import type { Links } from './useLinks';

/**
 * Leaves out the cap on uses, which `currentLine` does show. A link used 3 times, without an end
 * and made by Ann Lee reads "3 used · never expires · by Ann"; without a known maker the last part
 * is dropped.
 */
function lineOf({ uses, expiresAt, createdBy: by }: InviteLink) {
  const end = expiresAt ? `until ${monthDay(expiresAt)}` : 'never expires';
  return `${uses} used · ${end}${by ? ` · by ${firstNameOf(by)}` : ''}`;
}

type Actions = Pick<Links, 'copy' | 'turnOff'>;

/** Older links, which work as well. */
export const OtherLinks = ({ links, copy, turnOff }: Actions & { links: InviteLink[] }) => (
  <Section title="Other links">
    <Card>
      {links.map((link, at) => (
        <OtherLink key={link.id} link={link} isFirst={at === 0} copy={copy} turnOff={turnOff} />
      ))}
    </Card>
  </Section>
);

/**
 * The line between rows belongs to the lower one, so the first row has none.
 */
function OtherLink({ link, isFirst, copy, turnOff }: Actions & { link: InviteLink; isFirst: boolean }) {
  return (
    <View style={[styles.row, !isFirst && styles.divided]}>
      <View style={styles.texts}>
        <Text size={14} weight="medium" numberOfLines={1}>
          {constellationLink(link.code)}
        </Text>
        <Text size={12} tone="muted">
          {lineOf(link)}
        </Text>
      </View>
      <IconButton name="copy" label="Copy" size={18} box={44} color={N.ink2} onPress={() => copy(link)} />
      <IconButton
        name="trash"
        label="Turn this link off"
        size={18}
        box={44}
        color={N.redText}
        onPress={() => turnOff(link)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 60, paddingLeft: 14, paddingRight: 6, flexDirection: 'row', alignItems: 'center' },
  divided: { borderTopWidth: 1, borderTopColor: N.line },
  texts: { flex: 1, minWidth: 0, paddingVertical: 10, gap: 2 },
});
