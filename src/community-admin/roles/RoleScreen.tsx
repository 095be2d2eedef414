/*
 * Shows one role of a constellation and lets those ranked above it change what it is called, how
 * it looks and what it allows. The loaded constellation comes from SettingsOf, the role is looked
 * up in it by id, and RoleEditor draws the form state that useRoleForm keeps. The inputs only
 * collect edits, and Save sends them together. Deleting goes its own way: it asks first, and needs
 * the role to stay drawable until the screen has gone back. The kind of the role and mayChange
 * decide which parts are there and which are disabled.
 */
import { useState } from 'react';
import type { ConstellationDetail, Role } from '@/core/constellationRecords';
import { can, isGiven } from '@/core/roles';
import { hasTouchScreen } from '@/platform/touchScreen';
import { PERMISSIONS, ROLE_NAME_MAX } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { BoxedIcon, Card, Row } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { NightCenter } from '@/ui/night/NightCenter';
import { NightField } from '@/ui/night/NightField';
import { Section } from '../kit/Section';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { ToggleRow } from '../kit/ToggleRow';
import { NEW_ROLE } from './newRole';
import { RoleColors } from './RoleColors';
import { isPicked, mayChange } from './ranking';
import { useRoleForm } from './useRoleForm';

type Props = { cid: string; rid: string };

/** What one role is, and may do. */
export function RoleScreen({ cid, rid }: Props) {
  // One that I delete stays until its screen has gone back.
  const [leaving, setLeaving] = useState<Role | null>(null);
  return (
    <SettingsOf cid={cid} title="Role">
      {(c) => {
        // The live record wins, so what others save shows up here. The kept one steps in only once
        // the id is missing from the list. It is set before the request to delete and cleared
        // again if that fails.
        const role = c.roles.find(({ id }) => id === rid) ?? leaving;
        // With the id as its key, another role gets a fresh editor, and edits begun on one can't
        // end up in the other.
        return role ? <RoleEditor key={rid} c={c} role={role} onLeaving={setLeaving} /> : <Gone />;
      }}
    </SettingsOf>
  );
}

const Gone = () => (
  <SettingsScreen title="Role" scroll={false}>
    <NightCenter>
      <Text accessibilityRole="alert" tone="muted">
        That role is gone.
      </Text>
    </NightCenter>
  </SettingsScreen>
);

/**
 * "Admin" becomes "Admins", while "Mods" stays as it is.
 */
const pluralOf = (name: string) => (name.endsWith('s') ? name : `${name}s`);

type EditorProps = { c: ConstellationDetail; role: Role; onLeaving: (role: Role | null) => void };

/**
 * The owner's role gets a sentence instead of a name field and switches. Only a custom role can
 * have the row that deletes it.
 */
function RoleEditor({ c, role, onLeaving }: EditorProps) {
  // The typed name is trimmed before it is compared, so a space added at its end doesn't count as
  // a change.
  const { now, edit, save, remove, isChanged, busy } = useRoleForm(c, role, onLeaving);
  // These are the saved values, not the typed ones in `now`. The title and the texts below keep
  // the old name while somebody types, and the check against NEW_ROLE doesn't flip at the first
  // letter.
  const { name, kind } = role;
  const mayEdit = mayChange(c, role);
  const hasLooks = isGiven(role);
  return (
    <SettingsScreen
      title={name}
      unsaved={isChanged}
      right={mayEdit && <NightButton label="Save" disabled={!isChanged || busy} onPress={save} />}
    >
      {kind !== 'owner' && (
        <NightField
          label="Role name"
          value={now.name}
          onChangeText={(typed) => edit({ name: typed })}
          max={ROLE_NAME_MAX}
          editable={mayEdit}
          autoFocus={mayEdit && name === NEW_ROLE && !hasTouchScreen}
          selectTextOnFocus={name === NEW_ROLE}
          returnKeyType="done"
        />
      )}
      {hasLooks && <RoleColors value={now.color} onChange={(color) => edit({ color })} disabled={!mayEdit} />}
      {kind === 'owner' ? (
        <Section title="What the Owner can do">
          <Text size={15} tone="ink2">
            Everything, including transferring ownership and deleting the constellation.
          </Text>
        </Section>
      ) : (
        <Section title={`What ${pluralOf(name)} can do`}>
          {isPicked(c, role) && (
            <Text size={13} tone="accent">
              Members pick this role themselves, so any of them can do what you allow here.
            </Text>
          )}
          <Card>
            {PERMISSIONS.map(({ id, name: right, what }) => (
              <ToggleRow
                key={id}
                label={right}
                sub={what ?? undefined}
                value={now[id]}
                onChange={(isOn) => edit({ [id]: isOn })}
                disabled={!mayEdit || !can(c, id)}
                last={id === PERMISSIONS.at(-1)?.id}
              />
            ))}
          </Card>
        </Section>
      )}
      {hasLooks && (
        <Card>
          <ToggleRow
            last
            label="Anyone can mention this role"
            sub={`Lets members ping @${name} (people with “Mention @everyone, @here and all roles” always can)`}
            value={now.mentionable}
            onChange={(mentionable) => edit({ mentionable })}
            disabled={!mayEdit}
          />
        </Card>
      )}
      {!mayEdit && kind !== 'owner' && (
        <Text size={13} tone="faint">
          Only people ranked above {name} who can manage roles can change it.
        </Text>
      )}
      {mayEdit && kind === 'custom' && (
        <Card>
          <Row
            danger
            last
            icon={<BoxedIcon danger name="trash" />}
            label="Delete this role"
            disabled={busy}
            onPress={remove}
          />
        </Card>
      )}
    </SettingsScreen>
  );
}
