/*
 * Holds the draft of a new constellation, checks it and founds it. The draft lives in a store
 * outside the component, while the error and the busy state belong to the open sheet. `change`
 * writes to the draft and clears the error, and `create` validates, sends and empties the draft on
 * success. Signing out empties it too.
 */
import { useState } from 'react';
import { create } from 'zustand';
import { onSignOut } from '@/core/session';
import {
  CONSTELLATION_TAG_MAX,
  CONSTELLATION_TAGS_MAX,
  type ConstellationType,
  type ConstellationVisibility,
  cleanTag,
} from '@/rules/constellations';
import type { ConstellationTemplate } from '@/rules/constellationTemplates';
import { askText } from '@/ui/night/askText';
import { inform } from '@/ui/overlays';
import type { PickedPhoto } from '@/ui/photos/pickPhotos';
import { useBusy } from '@/ui/useBusy';
import { found } from './join';

type Form = {
  name: string;
  template: ConstellationTemplate['id'];
  visibility: ConstellationVisibility;
  type: ConstellationType | null;
  tags: string[];
  description: string;
  icon: PickedPhoto | null;
};

const EMPTY: Form = {
  name: '',
  template: 'gaming',
  visibility: 'invite',
  type: null,
  tags: [],
  description: '',
  icon: null,
};

/** It waits here for whoever closed its sheet by mistake. */
const useForm = create<Form>()(() => EMPTY);

onSignOut(() => useForm.setState(EMPTY));

export type Founding = ReturnType<typeof useFounding>;

/** The constellation that is being made up, until it is founded. */
export function useFounding(onDone: (cid: string) => void) {
  const form = useForm();
  const [error, setError] = useState<string | null>(null);
  const { busy, run } = useBusy();
  function change(fields: Partial<Form>) {
    useForm.setState(fields);
    setError(null);
  }
  // Anything but `invite` can be found by others, and so needs a kind.
  const isListed = form.visibility !== 'invite';

  async function create() {
    const name = form.name.trim();
    if (!name) return setError('Give your constellation a name.');
    if (isListed && !form.type) {
      return setError('Pick what kind of constellation it is, so people can find it.');
    }
    setError(null);
    const { icon, ...fields } = form;
    // These replace the draft's own values, as they are spread after `fields`. Somebody who wrote
    // tags and then went back to `invite` sends none, yet finds them again in the draft after a
    // failure.
    const listing = isListed
      ? { tags: form.tags, description: form.description.trim() || null }
      : { tags: [], description: null };
    const result = await run(async () => {
      const founded = await found({ ...fields, ...listing, name }, icon);
      // Also for whoever has closed the sheet meanwhile. They may have begun another one.
      if (founded.ok && useForm.getState() === form) useForm.setState(EMPTY);
      return founded;
    });
    if (!result) return;
    if (!result.ok) return setError(result.message);
    onDone(result.data.constellation.id);
  }

  function add(typed: string) {
    const tag = cleanTag(typed);
    if (tag === null) {
      inform(
        'That won’t work as a tag',
        `Tags use letters and numbers, up to ${CONSTELLATION_TAG_MAX} characters.`,
      );
      return false;
    }
    // Reads the tags from the store, not from the last render. The set drops a duplicate, and the
    // cut keeps the earliest ones.
    useForm.setState(({ tags }) => ({
      tags: [...new Set([...tags, tag])].slice(0, CONSTELLATION_TAGS_MAX),
    }));
    return true;
  }

  const addTag = () => askText('Add a tag', { placeholder: 'e.g. co-op, raids, chill', use: add });

  const removeTag = (tag: string) => change({ tags: form.tags.filter((other) => other !== tag) });

  return { form, change, isListed, addTag, removeTag, create, busy, error, setError };
}
