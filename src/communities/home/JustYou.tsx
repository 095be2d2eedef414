/*
 * Offers the first steps in a constellation that has a single member, with a button for each step
 * that my roles allow.
 */
import type { ConstellationDetail } from '@/core/constellationRecords';
import { can } from '@/core/roles';
import { openCxInvites, openCxNebulas } from '@/navigation';
import { EmptyScene } from '@/ui/EmptyScene';
import { NightButton } from '@/ui/night/NightButton';

/** For whoever is alone in a constellation and can change that. */
export function JustYou({ c }: { c: ConstellationDetail }) {
  const [mayInvite, mayAdd] = [can(c, 'invite'), can(c, 'manageNebulas')];
  // Somebody alone who may only invite sees one button. With a second member, or with neither
  // right, nothing is drawn.
  if (c.members.length !== 1 || !(mayAdd || mayInvite)) return null;
  return (
    <EmptyScene
      night
      small
      kind="constellation"
      title="Your constellation is ready"
      text="It’s quiet with just you. Invite a few friends, then add a voice nebula to hang out in."
    >
      {mayInvite && <NightButton label="Invite friends" onPress={() => openCxInvites(c.id)} />}
      {mayAdd && <NightButton kind="outline" label="Add a nebula" onPress={() => openCxNebulas(c.id)} />}
    </EmptyScene>
  );
}
