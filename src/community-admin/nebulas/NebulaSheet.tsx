/*
 * Shows the form for a new or an existing nebula. The values, the category choice and the
 * functions for saving and deleting come from `useNebulaForm`; the sheet draws `now` and hands
 * changes back through `edit`, or through `editGate` for who can see it. What is shown depends on
 * the kind, and on whether there is a nebula yet.
 */
import { SheetContent } from '@/communities/joining/SheetContent';
import type { ConstellationDetail, Nebula } from '@/core/constellationRecords';
import { hasTouchScreen } from '@/platform/touchScreen';
import { NEBULA_NAME_MAX, NEBULA_TOPIC_MAX } from '@/rules/constellations';
import { Text } from '@/ui/controls';
import { BoxedIcon, Card, Row } from '@/ui/night/Card';
import { NightButton } from '@/ui/night/NightButton';
import { NightField } from '@/ui/night/NightField';
import { NightModal } from '@/ui/night/NightModal';
import { Segmented } from '@/ui/night/Segmented';
import { Section } from '../kit/Section';
import { ToggleRow } from '../kit/ToggleRow';
import { useNebulaForm } from './useNebulaForm';
import { WhoCanSee } from './WhoCanSee';

/**
 * An existing nebula can be of another kind, such as 'forum', but this sheet makes new ones as one
 * of these two.
 */
const KINDS = [
  { id: 'text', name: 'Text' },
  { id: 'voice', name: 'Voice' },
] as const;

type Props = {
  c: ConstellationDetail;
  /** Null for a new one. */
  nebula: Nebula | null;
  visible: boolean;
  /**
   * Handed to `useNebulaForm` too, so the sheet can be closed from there as well as from the
   * modal.
   */
  onClose: () => void;
};

/** Makes a nebula, or changes or deletes one. */
export function NebulaSheet({ c, nebula, visible, onClose }: Props) {
  // `edit` takes just the fields that change, as in `edit({ topic })`; `editGate` gets visibility
  // and roles together.
  const { now, edit, editGate, isEdited, category, save, remove, pickCategory, busy } = useNebulaForm(
    c,
    nebula,
    onClose,
  );
  // A forum counts as not voice, so its name field looks like that of a text nebula. This also
  // sets the field's key: switching between Text and Voice mounts a fresh field, while the typed
  // name stays because it lives in `now`.
  const isVoice = now.kind === 'voice';
  // Topic and read-only appear for 'text' alone, so a forum's values stay out of sight. Type is
  // offered for a new nebula, so an existing one can't change its kind here. The name asks for the
  // focus only on a new, unedited form without a touch screen.
  return (
    <NightModal
      unsaved={isEdited}
      fit
      top={58}
      visible={visible}
      accessibilityLabel={nebula ? `Edit ${nebula.name}` : 'New nebula'}
      onClose={onClose}
      footer={
        <NightButton height={52} label={nebula ? 'Save' : 'Create nebula'} busy={busy} onPress={save} />
      }
    >
      <SheetContent isLonger={now.visibility === 'roles'}>
        <Text display size={22} accessibilityRole="header">
          {nebula ? 'Edit nebula' : 'New nebula'}
        </Text>
        {!nebula && (
          <Section title="Type">
            <Segmented
              label="Kind of nebula"
              options={KINDS}
              value={isVoice ? 'voice' : 'text'}
              onChange={(kind) => edit({ kind })}
            />
          </Section>
        )}
        <NightField
          key={isVoice ? 'voice' : 'text'}
          autoFocus={!nebula && !isEdited && !hasTouchScreen}
          label="Name"
          placeholder={isVoice ? 'Campfire' : 'movie-night'}
          autoCapitalize={isVoice ? 'sentences' : 'none'}
          value={now.name}
          onChangeText={(name) => edit({ name })}
          max={NEBULA_NAME_MAX}
        />
        {now.kind === 'text' && (
          <>
            <NightField
              label="Topic (optional)"
              placeholder="What it's for"
              value={now.topic}
              onChangeText={(topic) => edit({ topic })}
              max={NEBULA_TOPIC_MAX}
            />
            <Card>
              <ToggleRow
                last
                label="Read-only"
                sub="Only people who manage nebulas or delete messages can post"
                value={now.readOnly}
                onChange={(readOnly) => edit({ readOnly })}
              />
            </Card>
          </>
        )}
        <Card>
          <Row
            last
            chevron
            label="Category"
            detail={category?.name ?? 'None'}
            accessibilityLabel={`Category: ${category?.name ?? 'none'}. Change`}
            onPress={pickCategory}
          />
        </Card>
        <WhoCanSee c={c} what="nebula" gate={now} onChange={editGate} />
        {nebula && (
          <Card>
            <Row
              last
              danger
              icon={<BoxedIcon danger name="trash" />}
              label="Delete this nebula"
              onPress={() => remove(nebula)}
            />
          </Card>
        )}
      </SheetContent>
    </NightModal>
  );
}
