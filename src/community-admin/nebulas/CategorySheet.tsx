/*
 * Changes who sees a category, on a sheet of its own. The category's gate goes into `useEdits`,
 * `WhoCanSee` changes it there, and Save sends the result; until then nothing is sent. The name is
 * shown but can't be changed here.
 */
import { SheetContent } from '@/communities/joining/SheetContent';
import { cx } from '@/core/api';
import type { Category, ConstellationDetail } from '@/core/constellationRecords';
import { haptic } from '@/core/device/haptic';
import { runDetail } from '@/core/stores/runDetail';
import { Text } from '@/ui/controls';
import { NightButton } from '@/ui/night/NightButton';
import { NightModal } from '@/ui/night/NightModal';
import { useBusy } from '@/ui/useBusy';
import { useEdits } from '../kit/useEdits';
import { WhoCanSee } from './WhoCanSee';

type Props = { c: ConstellationDetail; category: Category; visible: boolean; onClose: () => void };

/** Who sees a category, and with it every nebula inside. */
export function CategorySheet({ c, category, visible, onClose }: Props) {
  const { id, name, visibility, roleIds } = category;
  const { now, edit, isEdited } = useEdits({ visibility, roleIds });
  const { busy, run } = useBusy();

  async function save() {
    // Visibility and roles go out together, even if one of them is unchanged.
    const call = () => runDetail(cx.categoryVisibility(c.id, id, now.visibility, now.roleIds));
    // After a failure the sheet isn't closed, so Save can be pressed again; the haptic and the
    // closing are for a success.
    if (!(await run(call))) return;
    haptic.success();
    onClose();
  }

  return (
    <NightModal
      unsaved={isEdited}
      fit
      visible={visible}
      accessibilityLabel={`Who can see ${name}`}
      onClose={onClose}
      footer={<NightButton height={52} label="Save" busy={busy} onPress={save} />}
    >
      <SheetContent isLonger={now.visibility === 'roles'}>
        <Text display size={22} numberOfLines={2} accessibilityRole="header">
          Edit category · {name}
        </Text>
        <WhoCanSee c={c} what="category" gate={now} onChange={edit} />
      </SheetContent>
    </NightModal>
  );
}
