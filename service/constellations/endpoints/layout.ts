/*
 * Lets those who may manage nebulas arrange, add, change and delete nebulas and categories. Order
 * is held twice, by the place in the array and by each item's position, so arranging and deleting
 * end with inPlace, which makes the two agree again. The local category and nebula helpers check
 * the right first, find the item named in the path, and pass on changed, whose result is the
 * answer. Checks of names and topics refuse before the item is touched.
 */
import type { Context } from 'hono';
import type { Category, RoleGate } from '@/core/constellationRecords';
import { isObject } from '@/rules';
import { CATEGORIES_MAX, CATEGORY_NAME_MAX, NEBULA_TOPIC_MAX, NEBULAS_MAX } from '@/rules/constellations';
import { movedTo } from '@/rules/gates';
import { cleanNebulaName } from '@/rules/nebulas';
import type { Family } from '../../server/frame';
import { fields, refuse, textOf, textsOf } from '../../server/http';
import { newId } from '../../server/ids';
import { newNebula } from '../founding';
import { managing } from '../managing';
import { closeNebulas } from '../members';
import { writeLog } from '../moderationLog';
import type { Constellation, StoredNebula } from '../state';

type Form = Record<string, unknown>;

/** The nebulas and categories, in their order, and who sees them. */
export const layout: Family = (app, service) => {
  const manager = (c: Context) => managing(c, service, 'manageNebulas');

  app.put('/constellations/:cid/layout', async (c) => {
    const form = await fields(c);
    const { cx, changed } = manager(c);
    // Entries that aren't objects are ignored, and without a list of nebulas only the categories
    // are arranged.
    const placed = (Array.isArray(form.nebulas) ? form.nebulas : []).filter(isObject);
    for (const { id, categoryId } of placed) {
      const nebula = cx.nebulas.find((one) => one.id === id);
      // The move goes through movedTo rather than setting categoryId directly, because it works
      // from the nebula and the categories together. Nebulas that are gone by now are skipped.
      if (nebula) Object.assign(nebula, movedTo(categoryIn(cx, categoryId), nebula, cx.categories));
    }
    const ids = placed.map(({ id }) => textOf(id));
    // Nebulas share one order across the whole constellation, not one for each category.
    cx.nebulas = inPlace(arranged(cx.nebulas, ids));
    cx.categories = inPlace(arranged(cx.categories, textsOf(form.categories)));
    return changed();
  });

  // Categories

  function category(c: Context) {
    // The right is checked before the lookup, so somebody without it isn't told whether the
    // category exists.
    const found = manager(c);
    const category = found.cx.categories.find(({ id }) => id === c.req.param('id'));
    return { ...found, category: category ?? refuse(404, 'That category is gone.') };
  }

  app.post('/constellations/:cid/categories', async (c) => {
    const form = await fields(c);
    const { cx, changed } = manager(c);
    const name = categoryName(form);
    if (cx.categories.length >= CATEGORIES_MAX) refuse(409, `Up to ${CATEGORIES_MAX} categories.`);
    cx.categories.push(newCategory(cx, name));
    return changed();
  });

  app.patch('/constellations/:cid/categories/:id', async (c) => {
    const form = await fields(c);
    const { cx, category: one, changed } = category(c);
    if ('name' in form) one.name = categoryName(form);
    // Visibility and role ids are replaced together: a form that sends visibility must send the
    // roles as well, or they are emptied.
    if ('visibility' in form) Object.assign(one, gateIn(cx, form));
    return changed();
  });

  app.delete('/constellations/:cid/categories/:id', (c) => {
    const { me, cx, category: old, changed } = category(c);
    // Gathered before any move, since moving changes the categoryId that this filter reads.
    const homeless = cx.nebulas.filter(({ categoryId }) => categoryId === old.id);
    // The nebulas of a deleted category go to another one called General, if there is one.
    let general = cx.categories.find((one) => one !== old && isGeneral(one));
    // A new General is made only when there are nebulas to house. If General itself is deleted and
    // there is no second, its nebulas end up with no category.
    if (!general && !isGeneral(old) && homeless.length > 0) {
      general = newCategory(cx, 'General');
      cx.categories.push(general);
    }
    for (const nebula of homeless) {
      Object.assign(nebula, movedTo(general?.id ?? null, nebula, cx.categories));
    }
    // Waits until after the moves, so movedTo still gets the old category in its list. Positions
    // close up: after 0, 1, 2 without the middle one come 0, 1.
    cx.categories = inPlace(cx.categories.filter((one) => one !== old));
    writeLog(cx, 'category_deleted', me, null, { name: old.name });
    return changed();
  });

  // Nebulas

  function nebula(c: Context) {
    const found = manager(c);
    const nebula = found.cx.nebulas.find(({ id }) => id === c.req.param('nid'));
    return { ...found, nebula: nebula ?? refuse(404, "We couldn't find that nebula.") };
  }

  app.post('/constellations/:cid/nebulas', async (c) => {
    const form = await fields(c);
    const { me, cx, changed } = manager(c);
    const { kind } = form;
    if (kind !== 'text' && kind !== 'voice') return refuse(400, 'Choose between text and voice.');
    if (cx.nebulas.length >= NEBULAS_MAX) refuse(409, `Up to ${NEBULAS_MAX} nebulas.`);
    cx.nebulas.push(
      newNebula(
        service,
        { constellationId: cx.id, createdBy: me.id },
        { ...nebulaFields(cx, form), kind, name: nebulaName(form, kind), position: cx.nebulas.length },
      ),
    );
    return changed();
  });

  app.patch('/constellations/:cid/nebulas/:nid', async (c) => {
    const form = await fields(c);
    const { cx, nebula: one, changed } = nebula(c);
    // The name is cleaned by the rules of the kind that the nebula already has; a change never
    // alters the kind.
    const name = 'name' in form ? nebulaName(form, one.kind) : one.name;
    // Its arguments are worked out first, so a topic that is refused leaves the nebula as it was,
    // name included.
    Object.assign(one, { name, ...nebulaFields(cx, form) });
    return changed();
  });

  app.delete('/constellations/:cid/nebulas/:nid', (c) => {
    const { me, cx, nebula: one, changed } = nebula(c);
    closeNebulas(service, cx, [one]);
    // Comes after closeNebulas, so the positions fit the list that it leaves.
    cx.nebulas = inPlace(cx.nebulas);
    writeLog(cx, 'nebula_deleted', me, null, { name: one.name });
    return changed();
  });
};

/**
 * Numbers the items from 0 by changing the objects themselves; only the array is new.
 */
const inPlace = <Item extends { position: number }>(items: Item[]) =>
  items.map((item, position) => Object.assign(item, { position }));

/** All of them in the order of `ids`. One that isn't named stays behind the one before it. */
function arranged<Item extends { id: string }>(items: Item[], ids: string[]) {
  // Repeated ids count once and unknown ones vanish.
  const named = [...new Set(ids)].flatMap((id) => items.find((item) => item.id === id) ?? []);
  return items.reduce((order, item, at) => {
    if (order.includes(item)) return order;
    // The item before was placed in an earlier round, so indexOf finds it. With a, b, c, d and ids
    // c, a the order starts as c, a; b goes behind a and d behind c, which gives c, d, a, b. An
    // unnamed first item goes to the front.
    const before = items[at - 1];
    return order.toSpliced(before ? order.indexOf(before) + 1 : 0, 0, item);
  }, named);
}

/**
 * Found by its name alone, whatever the case or outer spaces, so renaming a category can make it
 * General or end that.
 */
const isGeneral = ({ name }: Category) => name.trim().toLowerCase() === 'general';

/**
 * The position is right only if the result is pushed at the end at once, as both callers do.
 */
const newCategory = ({ categories }: Constellation, name: string): Category => ({
  id: newId(),
  name,
  position: categories.length,
  visibility: 'everyone',
  roleIds: [],
});

function categoryName(form: Form) {
  // Trimmed before the checks, so a name of spaces counts as missing and outer spaces don't count
  // towards the length.
  const name = textOf(form.name).trim();
  if (!name) refuse(400, 'Give the category a name.');
  if (name.length > CATEGORY_NAME_MAX) {
    refuse(400, `Category names can be at most ${CATEGORY_NAME_MAX} characters.`);
  }
  return name;
}

function nebulaName(form: Form, kind: StoredNebula['kind']) {
  return cleanNebulaName(textOf(form.name), kind) ?? refuse(400, "That name can't be used for a nebula.");
}

/**
 * An id that isn't among the categories becomes null, which means no category, rather than an
 * error.
 */
const categoryIn = ({ categories }: Constellation, wanted: unknown) =>
  categories.find(({ id }) => id === wanted)?.id ?? null;

/** Roles that were deleted meanwhile are left out. */
const gateIn = ({ roles }: Constellation, form: Form): RoleGate => ({
  visibility: form.visibility === 'roles' ? 'roles' : 'everyone',
  roleIds: textsOf(form.roleIds).filter((id) => roles.some((role) => role.id === id)),
});

/** Those that a form names, which for a change may be only some. */
function nebulaFields(cx: Constellation, form: Form): Partial<StoredNebula> {
  // A topic of nothing but spaces becomes null, which clears the stored one.
  const topic = textOf(form.topic).trim() || null;
  if (topic && topic.length > NEBULA_TOPIC_MAX) {
    refuse(400, `Topics can be at most ${NEBULA_TOPIC_MAX} characters.`);
  }
  // A key gets in only if the form has it, so spreading the result over a nebula leaves the rest
  // alone: a form with just readOnly gives just readOnly, while an empty form gives an empty
  // object.
  return {
    ...('topic' in form && { topic }),
    ...('readOnly' in form && { readOnly: form.readOnly === true }),
    ...('categoryId' in form && { categoryId: categoryIn(cx, form.categoryId) }),
    ...('visibility' in form && gateIn(cx, form)),
  };
}
