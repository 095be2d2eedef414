/*
 * Runs what can be done to a category: the menu with renaming, visibility, moves and deletion, and
 * the dialog that adds one. Each entry of the menu carries its own `run`; renaming and deleting
 * ask a further question before they make their call. `addCategory` stands apart from the menu and
 * tells its caller the new id.
 */
import { cx } from '@/core/api';
import type { Category, ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { doSurely } from '@/core/lostAnswers';
import { gateLabel } from '@/core/roles';
import { cxSay, useCx } from '@/core/stores/constellations';
import { addPart, runDetail } from '@/core/stores/runDetail';
import { CATEGORIES_MAX } from '@/rules/constellations';
import { askText } from '@/ui/night/askText';
import { confirm, runChoice } from '@/ui/overlays';
import { inOrder, moveCategory } from './layout';

/**
 * Known by its name, whatever the capitals and outer spaces: ' GENERAL ' counts too.
 */
const isGeneral = ({ name }: Category) => name.trim().toLowerCase() === 'general';

/** `onGate` opens who can see it. */
export function categoryMenu(c: ConstellationDetail, category: Category, onGate: () => void) {
  // Up and down are left out at the ends, so a category on its own gets neither. The ends are
  // found by identity: a copy of the category would match none and be offered both moves.
  const categories = inOrder(c.categories);
  return runChoice(
    [
      { key: 'rename', label: 'Rename', icon: 'pencil', run: () => rename(c, category) },
      {
        key: 'who',
        label: 'Who can see it',
        icon: 'lock',
        detail: category.visibility === 'roles' ? `Only ${gateLabel(c, category.roleIds)}` : 'Everyone',
        run: onGate,
      },
      category !== categories[0] && {
        key: 'up',
        label: 'Move up',
        icon: 'arrowUp',
        run: () => moveCategory(c, category, -1),
      },
      category !== categories.at(-1) && {
        key: 'down',
        label: 'Move down',
        icon: 'arrowDown',
        run: () => moveCategory(c, category, 1),
      },
      {
        key: 'delete',
        label: 'Delete category',
        icon: 'trash',
        danger: true,
        detail: isGeneral(category) ? "Its nebulas won't be in a category" : 'Its nebulas move to General',
        run: () => remove(c, category),
      },
    ],
    category.name,
  );
}

const rename = (c: ConstellationDetail, { id, name }: Category) =>
  askText('Rename category', {
    initial: name,
    // An unchanged name counts as done, without a call.
    use: (typed) => typed === name || runDetail(cx.renameCategory(c.id, id, typed)),
  });

/**
 * With 3 nebulas it reads "Its 3 nebulas move to General. Nothing else is deleted." None is dealt
 * with first, so even an empty General gets the short text.
 */
function fate(category: Category, nebulas: number) {
  if (nebulas === 0) return 'Nothing else is deleted.';
  if (isGeneral(category)) return "Its nebulas won't be in a category. Nothing else is deleted.";
  const moves = nebulas === 1 ? 'Its nebula moves' : `Its ${nebulas} nebulas move`;
  return `${moves} to General. Nothing else is deleted.`;
}

async function remove(c: ConstellationDetail, category: Category) {
  const nebulas = c.nebulas.filter(({ categoryId }) => categoryId === category.id).length;
  const sure = await confirm({
    title: `Delete ${category.name}?`,
    message: fate(category, nebulas),
    confirmLabel: 'Delete',
    danger: true,
  });
  if (sure) await runDetail(doSurely(() => cx.removeCategory(c.id, category.id)));
}

/** Tells the new one's id, or null when there is none. */
export async function addCategory(c: ConstellationDetail) {
  const { id: cid, categories } = c;
  if (categories.length >= CATEGORIES_MAX) {
    cxSay(`Up to ${CATEGORIES_MAX} categories.`);
    return null;
  }
  const name = await askText('New category', {
    placeholder: 'e.g. Gaming',
    use: (typed) => runDetail(addPart(c, 'categories', { name: typed }, () => cx.addCategory(cid, typed))),
  });
  if (name === null) return null;
  haptic.success();
  // Read anew from the store, as `c` is from before the question and lacks the new one.
  const now = useCx.getState().details[cid]?.categories ?? [];
  // Told apart by id, not by name: with a and b before, and a, b and d now, it's d.
  return now.find((one) => !categories.some(({ id }) => id === one.id))?.id ?? null;
}
