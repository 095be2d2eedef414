/*
 * Collects short tags for one tile. A tag moves from the field into the list on submit, and shows
 * as a chip that can be pressed away. Done sends the list together with a tag still standing in
 * the field, which is why ok and unsaved look at both.
 */
import { useState } from 'react';
import { isSame } from '@/core/keepSame';
import { BOARD_TAG_MAX, BOARD_TAGS_MAX, cleanInterestTag } from '@/rules/profiles';
import { Field } from '@/ui/controls';
import type { EditorProps } from './EditBoard';
import { EditorFrame } from './EditorFrame';
import { isSameName } from './isSameName';
import { RemovableChips } from './RemovableChips';

export function IntoEditor({ tile, onDone }: EditorProps<'into'>) {
  const before = tile?.tags ?? [];
  const [tags, setTags] = useState(before);
  const [typed, setTyped] = useState('');
  const tag = cleanInterestTag(typed);
  // Also switches the field off, so a full list has to lose a chip before more can be typed.
  const hasRoom = tags.length < BOARD_TAGS_MAX;

  // The field is emptied even when the tag wasn't taken, so submitting a repeated one just clears
  // it. Capitals typed differently are left to isSameName to judge.
  const add = () => {
    if (tag && hasRoom && !tags.some((other) => isSameName(other, tag))) setTags([...tags, tag]);
    setTyped('');
  };
  /** What still stands in the field is meant, too. */
  const finish = () =>
    onDone({ kind: 'into', tags: tag && hasRoom && !tags.includes(tag) ? [...tags, tag] : tags });

  return (
    <EditorFrame
      title="I’m into"
      ok={tags.length > 0 || tag !== ''}
      unsaved={tag !== '' || !isSame(tags, before)}
      onDone={finish}
    >
      <Field
        label={`Add a thing · ${tags.length}/${BOARD_TAGS_MAX}`}
        accessibilityLabel="Add a thing you're into"
        value={typed}
        onChangeText={setTyped}
        maxLength={BOARD_TAG_MAX}
        autoFocus
        editable={hasRoom}
        placeholder="Cozy games, lo-fi, cats…"
        returnKeyType="done"
        submitBehavior="submit"
        onSubmitEditing={add}
      />
      <RemovableChips
        texts={tags}
        onRemove={(removed) => setTags(tags.filter((other) => other !== removed))}
      />
    </EditorFrame>
  );
}
