/*
 * Holds the draft of one nebula, saved or new, and what can be done with it. Edits gather in
 * useEdits; over them lies the gate that follows from a move to another category, and the two
 * together are what the form shows and what save sends. Saving and deleting go through run and
 * close the form only once they succeed, whereas picking a category changes just the draft.
 */
import { useState } from 'react';
import { cx } from '@/core/api';
import type { ConstellationDetail, Nebula, RoleGate } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { doSurely } from '@/core/lostAnswers';
import { cxSay } from '@/core/stores/constellations';
import { addPart, runDetail } from '@/core/stores/runDetail';
import { CATEGORIES_MAX, NEBULA_NAME_MAX } from '@/rules/constellations';
import { movedTo } from '@/rules/gates';
import { cleanNebulaName, nebulaLabel } from '@/rules/nebulas';
import { chooseFrom, confirm } from '@/ui/overlays';
import { useBusy } from '@/ui/useBusy';
import { useEdits } from '../kit/useEdits';
import { addCategory } from './categoryMenu';
import { inOrder } from './layout';

const NEW_CATEGORY = '__new_category__';

/**
 * Leaves out id and position, so a save from this form can't send an old position back. A missing
 * topic becomes text for the input; save turns a blank one into null again.
 */
const fieldsOf = ({ kind, name, topic, readOnly, categoryId, visibility, roleIds }: Nebula) => ({
  kind,
  name,
  topic: topic ?? '',
  readOnly,
  categoryId,
  visibility,
  roleIds,
});

type Fields = ReturnType<typeof fieldsOf>;

/**
 * The first category is the one with the lowest position, not the first in the array. Without
 * categories it is null.
 */
const emptyIn = (c: ConstellationDetail): Fields => ({
  kind: 'text',
  name: '',
  topic: '',
  readOnly: false,
  categoryId: inOrder(c.categories)[0]?.id ?? null,
  visibility: 'everyone',
  roleIds: [],
});

/** A nebula as it's edited, or a new one. */
export function useNebulaForm(c: ConstellationDetail, nebula: Nebula | null, onClose: () => void) {
  const { now: fields, edit, isEdited } = useEdits(nebula ? fieldsOf(nebula) : emptyIn(c));
  const { busy, run } = useBusy();
  // Moved, it takes along the lock of the category that it leaves, until I choose who can see it where it is now.
  const [gateFor, setGateFor] = useState<string | null>();
  const lock =
    nebula &&
    gateFor !== fields.categoryId &&
    movedTo(fields.categoryId, { ...fields, categoryId: nebula.categoryId }, c.categories);
  const now = { ...fields, ...lock };
  // An id that is no longer among the categories finds nothing. Then save sends null instead of
  // it.
  const category = c.categories.find(({ id }) => id === now.categoryId);

  // Changes to the gate have to come through here: after a plain edit, the lock would still cover
  // the new choice.
  function editGate(gate: RoleGate) {
    setGateFor(now.categoryId);
    edit(gate);
  }

  async function save() {
    const isVoice = now.kind === 'voice';
    const name = cleanNebulaName(now.name, now.kind);
    if (name === null) {
      return cxSay(
        isVoice
          ? `Give it a name (up to ${NEBULA_NAME_MAX} characters).`
          : `Use letters, numbers and dashes (up to ${NEBULA_NAME_MAX}).`,
      );
    }
    // The kind is sent only when a nebula is created; an update goes without it.
    const { kind, ...rest } = now;
    // A draft switched from text to voice still holds its topic and read-only flag. They are
    // dropped here, not in the draft, so switching back shows them again.
    const wanted = {
      ...rest,
      name,
      topic: isVoice ? null : now.topic.trim() || null,
      readOnly: !isVoice && now.readOnly,
      categoryId: category?.id ?? null,
    };
    const isSaved = await run(() =>
      runDetail(
        nebula
          ? cx.updateNebula(c.id, nebula.id, wanted)
          : addPart(c, 'nebulas', { ...wanted, kind }, () => cx.addNebula(c.id, { ...wanted, kind })),
      ),
    );
    // After a failure the form stays open with the draft as it was.
    if (!isSaved) return;
    haptic.success();
    onClose();
  }

  async function remove({ id, kind, name }: Nebula) {
    const sure = await confirm({
      title: `Delete ${nebulaLabel({ name, kind })}?`,
      message:
        kind === 'voice'
          ? 'Anyone in it is disconnected.'
          : 'All its messages and files are deleted for everyone. This is saved to the moderation log.',
      confirmLabel: 'Delete',
      danger: true,
    });
    if (sure && (await run(() => runDetail(doSurely(() => cx.removeNebula(c.id, id)))))) onClose();
  }

  async function pickCategory() {
    const key = await chooseFrom(
      [
        { key: '', label: 'Not in a category', checked: !category },
        ...inOrder(c.categories).map(({ id, name }) => ({
          key: id,
          label: name,
          checked: id === category?.id,
        })),
        ...(c.categories.length < CATEGORIES_MAX
          ? [{ key: NEW_CATEGORY, label: '+ New category', icon: 'plus' } as const]
          : []),
      ],
      'Category',
    );
    if (key === null) return;
    if (key !== NEW_CATEGORY) return edit({ categoryId: key || null });
    // Without an id, the draft keeps the category it had.
    const categoryId = await addCategory(c);
    if (categoryId) edit({ categoryId });
  }

  return { now, edit, editGate, isEdited, category, save, remove, pickCategory, busy };
}
