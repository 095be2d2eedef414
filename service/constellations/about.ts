/*
 * Turns an untyped form into the checked fields that describe a constellation. A missing name, an
 * overlong text or an unknown visibility is refused, while an unusable type or tag is dropped
 * quietly.
 */
import { isOneOf } from '@/rules';
import {
  CONSTELLATION_DESCRIPTION_MAX,
  CONSTELLATION_NAME_MAX,
  CONSTELLATION_TAGS_MAX,
  CONSTELLATION_VISIBILITIES,
  type ConstellationType,
  cleanTag,
  isConstellationType,
} from '@/rules/constellations';
import { refuse, textOf, textsOf } from '../server/http';

/** What a constellation tells of itself, as a form has it. */
export function aboutIn(form: Record<string, unknown>) {
  const name = textOf(form.name).trim();
  const description = textOf(form.description).trim() || null;
  const { visibility, type } = form;
  if (!name) refuse(400, 'Give your constellation a name.');
  if (name.length > CONSTELLATION_NAME_MAX) {
    refuse(400, `Names can be at most ${CONSTELLATION_NAME_MAX} characters.`);
  }
  if (description && description.length > CONSTELLATION_DESCRIPTION_MAX) {
    refuse(400, `Descriptions can be at most ${CONSTELLATION_DESCRIPTION_MAX} characters.`);
  }
  if (!isOneOf(CONSTELLATION_VISIBILITIES, visibility)) return refuse(400, 'Choose who can join.');
  // A tag for which cleanTag has no result becomes an empty list, which flatMap removes.
  // Duplicates go after cleaning and before the cut, so they use up no places.
  const tags = textsOf(form.tags).flatMap((tag) => cleanTag(tag) ?? []);
  return {
    name,
    description,
    visibility,
    type: isConstellationType(type) ? (type as ConstellationType) : null,
    tags: [...new Set(tags)].slice(0, CONSTELLATION_TAGS_MAX),
  };
}
