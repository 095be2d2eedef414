/*
 * Keeps the draft of the overview form, checks it and saves it. The draft holds the text as typed;
 * wanted is the same with its text trimmed, and serves both for the comparison with what is saved
 * and as the request.
 */
import { cx } from '@/core/api';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { isSame } from '@/core/keepSame';
import { cxSay } from '@/core/stores/constellations';
import { runDetail } from '@/core/stores/runDetail';
import { CONSTELLATION_TAG_MAX, CONSTELLATION_TAGS_MAX, cleanTag } from '@/rules/constellations';
import { askText } from '@/ui/night/askText';
import { useBusy } from '@/ui/useBusy';
import { useEdits } from '../kit/useEdits';

/** What is edited together and saved by the button. */
export function useOverview(c: ConstellationDetail) {
  const { name, description, visibility, type, tags } = c;
  const saved = { name, description, visibility, type, tags };
  const { now, edit, settle } = useEdits({ ...saved, description: description ?? '' });
  const { busy, run } = useBusy();
  // Typing "Garden " for "Garden" is thus no change, and a description left blank equals a saved
  // null.
  const wanted = { ...now, name: now.name.trim(), description: now.description.trim() || null };

  async function save() {
    if (!wanted.name) return cxSay('Give it a name.');
    // Whoever needs no invitation finds it by its kind, so only "invite" may go without one.
    if (wanted.visibility !== 'invite' && !wanted.type) {
      return cxSay('Pick what kind it is, so people can find it.');
    }
    if (!(await run(() => runDetail(cx.update(c.id, wanted))))) return;
    settle(now);
    haptic.success();
    cxSay('Saved.');
  }

  // Tells askText whether the tag was accepted. One that is there already counts as accepted, but
  // isn't added again.
  function add(typed: string) {
    const tag = cleanTag(typed);
    if (tag === null) cxSay(`Tags use letters and numbers, up to ${CONSTELLATION_TAG_MAX} characters.`);
    else if (!now.tags.includes(tag)) edit({ tags: [...now.tags, tag] });
    return tag !== null;
  }

  function addTag() {
    if (now.tags.length >= CONSTELLATION_TAGS_MAX) cxSay(`Up to ${CONSTELLATION_TAGS_MAX} tags.`);
    else askText('Add a tag', { placeholder: 'e.g. co-op, raids, chill', use: add });
  }

  const removeTag = (tag: string) => edit({ tags: now.tags.filter((other) => other !== tag) });

  return { now, edit, addTag, removeTag, save, busy, isChanged: !isSame(saved, wanted) };
}
