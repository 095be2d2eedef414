/*
 * Shows the form for a new API key and, once the key is made, its secret. `useKeyForm` holds the
 * fields and sends them; the rows and chips here only show a value and pass a changed one to
 * `edit`. When a secret arrives, `SecretSheet` opens over the form, and closing that sheet leaves
 * the screen.
 */
import { StyleSheet, View } from 'react-native';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { toggled } from '@/core/toggled';
import { linkText } from '@/platform/buttons';
import { DEVELOPER_TERMS_URL } from '@/rules';
import { API_KEY_LIFETIMES, API_KEY_NAME_MAX, INTEGRATION_SCOPES } from '@/rules/integrations';
import { backOr } from '@/ui/backOr';
import { Text } from '@/ui/controls';
import { Card, Row } from '@/ui/night/Card';
import { Chip } from '@/ui/night/Chip';
import { NightButton } from '@/ui/night/NightButton';
import { NightField } from '@/ui/night/NightField';
import { chooseFrom } from '@/ui/overlays';
import { Section } from '../kit/Section';
import { SettingsOf, SettingsScreen } from '../kit/SettingsScreen';
import { ScopeRow } from './ScopeRow';
import { SecretSheet } from './SecretSheet';
import { botRoles, useKeyForm } from './useKeyForm';

const TITLE = 'New API key';

/** Lets a bot in. */
export const NewKeyScreen = ({ cid }: { cid: string }) => (
  <SettingsOf cid={cid} title={TITLE}>
    {(c) => <NewKey key={c.id} c={c} />}
  </SettingsOf>
);

/**
 * Has the constellation's id as its React key above, so another constellation starts with an empty
 * form and doesn't take over nebula ids, a role or a password.
 */
function NewKey({ c }: { c: ConstellationDetail }) {
  const { now, isBegun, edit, make, canMake, busy, secret, forget } = useKeyForm(c.id);
  // Only text nebulas can be picked, for posting as well as for reading.
  const nebulas = c.nebulas.filter(({ kind }) => kind === 'text');

  // Runs when the secret's sheet is done. The secret is dropped first, which takes the sheet away,
  // and then the screen is left; the path is this constellation's integrations page.
  function close() {
    forget();
    backOr({ pathname: '/constellations/[cid]/settings/integrations', params: { cid: c.id } });
  }

  // `isBegun` turns false once there is a secret. From then on the sheet asks before closing, and
  // the form no longer counts as unsaved.
  return (
    <SettingsScreen title={TITLE} unsaved={isBegun}>
      <NightField
        label="Bot name (shows in chats)"
        placeholder="Cozy RP Whitelist"
        value={now.name}
        onChangeText={(name) => edit({ name })}
        max={API_KEY_NAME_MAX}
      />
      <Card>
        <RoleRow c={c} roleId={now.roleId} onChange={(roleId) => edit({ roleId })} />
        <LifetimeRow lifetime={now.lifetime} onChange={(lifetime) => edit({ lifetime })} />
      </Card>
      <Section title="What it can do">
        <Card>
          {INTEGRATION_SCOPES.map(({ id, name, what }) => (
            <ScopeRow
              key={id}
              name={name}
              what={what}
              last={id === INTEGRATION_SCOPES.at(-1)?.id}
              value={now.scopes.includes(id)}
              onPress={() => edit({ scopes: toggled(now.scopes, id) })}
            />
          ))}
        </Card>
      </Section>
      {now.scopes.includes('messages:write') && (
        <NebulaChips
          title="Nebulas it can post in"
          nebulas={nebulas}
          chosen={now.postNebulaIds}
          onChange={(postNebulaIds) => edit({ postNebulaIds })}
        />
      )}
      {now.scopes.includes('messages:read') && (
        <NebulaChips
          title="Nebulas it can read"
          nebulas={nebulas}
          chosen={now.readNebulaIds}
          onChange={(readNebulaIds) => edit({ readNebulaIds })}
        />
      )}
      <NightField
        label="Only from these addresses (optional)"
        placeholder="203.0.113.24"
        value={now.addresses}
        onChangeText={(addresses) => edit({ addresses })}
        keyboardType="numbers-and-punctuation"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <NightField
        label="Your Quivel password, to confirm"
        value={now.password}
        onChangeText={(password) => edit({ password })}
        secureTextEntry
        autoComplete="current-password"
        textContentType="password"
        autoCapitalize="none"
        autoCorrect={false}
        blurOnSubmit={false}
        onSubmitEditing={make}
      />
      <Text size={13} tone="muted">
        By making a key you agree to the{' '}
        <Text size={13} weight="bold" tone="accent" {...linkText(DEVELOPER_TERMS_URL)}>
          Quivel Developer Terms
        </Text>
        .
      </Text>
      <NightButton height={50} label="Make key" busy={busy} disabled={!canMake} onPress={make} />
      {secret !== null && <SecretSheet title="Copy your key now" secret={secret} onDone={close} />}
    </SettingsScreen>
  );
}

type RoleProps = { c: ConstellationDetail; roleId: string | null; onChange: (id: string | null) => void };

const MEMBER_ONLY = 'Member only';

/**
 * Lets a bot have one role or none. In the form, no role is null; in the list of choices it is an
 * empty key, since the keys there are strings.
 */
function RoleRow({ c, roleId, onChange }: RoleProps) {
  const roles = botRoles(c);

  async function choose() {
    // `roleId ?? ''` turns null into the key of the first item, so "Member only" is ticked when no
    // role is chosen.
    const items = [{ id: '', name: MEMBER_ONLY }, ...roles].map(({ id, name }) => ({
      key: id,
      label: name,
      checked: id === (roleId ?? ''),
    }));
    const key = await chooseFrom(items, "Bot's role");
    // Null means that nothing was chosen and leaves the role as it is. An empty key is a real
    // choice, "Member only", and goes to the form as null. Picking a role with the id `Crew`
    // passes on `Crew`.
    if (key !== null) onChange(key || null);
  }

  // A chosen role that is no longer among `roles` gives an empty detail. It must not read "Member
  // only", because its id is still in the form and would be sent.
  const chosen = roleId === null ? MEMBER_ONLY : roles.find(({ id }) => id === roleId)?.name;
  return <Row chevron label="Bot's role" detail={chosen ?? ''} onPress={choose} />;
}

/**
 * Taken from the list in the rules, so the ids are written down in one place only.
 */
type Lifetime = (typeof API_KEY_LIFETIMES)[number]['id'];
type LifetimeProps = { lifetime: Lifetime; onChange: (lifetime: Lifetime) => void };

function LifetimeRow({ lifetime, onChange }: LifetimeProps) {
  async function choose() {
    const items = API_KEY_LIFETIMES.map(({ id, name }) => ({
      key: id,
      label: name,
      checked: id === lifetime,
    }));
    const key = await chooseFrom(items, 'Stops working');
    // Looking the key up again turns a plain string into a `Lifetime`, and also covers null: no
    // entry matches it, so `onChange` isn't called.
    const chosen = API_KEY_LIFETIMES.find(({ id }) => id === key);
    if (chosen) onChange(chosen.id);
  }

  // The first lifetime stands in if the id isn't found, so that there is a name to show in any
  // case.
  const { name } = API_KEY_LIFETIMES.find(({ id }) => id === lifetime) ?? API_KEY_LIFETIMES[0];
  return <Row last chevron label="Stops working" detail={name} onPress={choose} />;
}

type ChipsProps = {
  title: string;
  nebulas: ConstellationDetail['nebulas'];
  chosen: string[];
  onChange: (ids: string[]) => void;
};

/**
 * Serves both posting and reading. It holds no picks itself: a press passes the whole changed list
 * to `onChange`. As the ids live in the form, they outlast the chips when the scope is unticked
 * and are there again when it is ticked.
 */
const NebulaChips = ({ title, nebulas, chosen, onChange }: ChipsProps) => (
  <Section title={title}>
    <View style={styles.chips}>
      {nebulas.map(({ id, name }) => (
        <Chip
          key={id}
          label={`#${name}`}
          on={chosen.includes(id)}
          onPress={() => onChange(toggled(chosen, id))}
        />
      ))}
    </View>
  </Section>
);

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 } });
