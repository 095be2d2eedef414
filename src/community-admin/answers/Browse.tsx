/*
 * Lists the nebulas a member may show or hide, each with a switch. Two kinds share one list: those
 * unlocked by a role, which are turned by changing my roles, and those optional for everyone,
 * which are turned one by one. Each row carries its own turn function, so drawing needn't know the
 * kind.
 */
import { useState } from 'react';
import { cx } from '@/core/api';
import { useSession } from '@/core/session';
import { Text } from '@/ui/controls';
import { Card } from '@/ui/night/Card';
import { StarGlyph } from '@/ui/night/glyphs';
import { N } from '@/ui/night/palette';
import { Section } from '../kit/Section';
import { ToggleRow } from '../kit/ToggleRow';
import type { TabProps } from './AnswersScreen';
import { optionalFor, rolesWith, unlocksFor } from './browsing';

const star = <StarGlyph size={16} color={N.violet} />;

/** The nebulas that I may show or hide for myself. */
export function Browse({ c, busy, write }: TabProps) {
  const meId = useSession((s) => s.user?.id ?? '');
  // The key of the row turned last. It isn't cleared afterwards, as it matters only together with
  // busy.
  const [changing, setChanging] = useState('');
  // A row doesn't move away when its switch is turned.
  const [order] = useState(() => optionalFor(c).map(({ id }) => id));
  // Nebulas that appeared after the first render have no remembered place and go to the end: with
  // two remembered ids, a new one gets 2.
  const placeOf = (id: string) => (order.includes(id) ? order.indexOf(id) : order.length);
  // Rows unlocked by roles come first. Their key joins role and name, since the role's id alone
  // would repeat if one role unlocked several nebulas.
  const rows = [
    ...unlocksFor(c, meId).map(({ roleId, name, comesWith, on }) => ({
      key: `${roleId} ${name}`,
      ...{ name, sub: comesWith, on },
      turn: (value: boolean) => cx.myRoles(c.id, rolesWith(c, meId, roleId, value)),
    })),
    ...optionalFor(c)
      .sort((a, b) => placeOf(a.id) - placeOf(b.id))
      .map(({ id, name, on }) => ({
        key: id,
        ...{ name, sub: 'Optional for everyone', on },
        turn: (value: boolean) => cx.showNebula(c.id, id, value),
      })),
  ];
  return (
    <Section title="Browse nebulas">
      {rows.length === 0 ? (
        <Text size={15} tone="muted">
          You see every nebula already.
        </Text>
      ) : (
        <Card>
          {rows.map(({ key, name, sub, on, turn }, at) => (
            <ToggleRow
              key={key}
              icon={star}
              label={name}
              sub={sub}
              value={on}
              waits={busy}
              disabled={busy && key === changing}
              last={at === rows.length - 1}
              onChange={(value) => {
                // Set before write, so that while the call runs this row is disabled and the
                // others merely wait.
                setChanging(key);
                write(() => turn(value));
              }}
            />
          ))}
        </Card>
      )}
      <Text size={13} tone="faint">
        Hiding a nebula only hides it for you. Nebulas limited to roles (staff, tickets) never show here.
      </Text>
    </Section>
  );
}
