/*
 * Shows one onboarding question in a modal sheet, with its hint, its answer cards and a Save
 * button in the footer. It keeps no state of its own: the picked answers come in as props, a new
 * pick goes out through `onPick`, and the caller decides what saving and closing do.
 */
import { StyleSheet } from 'react-native';
import { SheetContent } from '@/communities/joining/SheetContent';
import { isAnswered, pickHint } from '@/communities/onboarding/onboarding';
import { QuestionCards } from '@/communities/onboarding/QuestionCards';
import type { OnboardingQuestion } from '@/core/constellationRecords';
import { Text } from '@/ui/controls';
import { NightButton } from '@/ui/night/NightButton';
import { NightModal } from '@/ui/night/NightModal';

type Props = {
  q: OnboardingQuestion;
  visible: boolean;
  picked: string[];
  isChanged: boolean;
  onPick: (picked: string[]) => void;
  busy: boolean;
  onSave: () => void;
  onClose: () => void;
};

export function QuestionSheet({ q, visible, picked, isChanged, onPick, busy, onSave, onClose }: Props) {
  // Drives both the look and the lock of Save: while the picked answers don't answer the question,
  // the button is quiet and disabled, so `onSave` can't be pressed.
  const mustPick = !isAnswered(q, picked);
  return (
    <NightModal
      unsaved={isChanged}
      fit
      visible={visible}
      accessibilityLabel={q.title}
      onClose={onClose}
      footer={
        <NightButton
          label="Save"
          height={50}
          kind={mustPick ? 'quiet' : 'amber'}
          busy={busy}
          disabled={mustPick}
          onPress={onSave}
        />
      }
    >
      <SheetContent gap={4}>
        <Text display size={22} accessibilityRole="header">
          {q.title}
        </Text>
        <Text size={14} tone="muted" style={styles.hint}>
          {pickHint(q)}
        </Text>
        <QuestionCards q={q} picked={picked} onPick={onPick} />
      </SheetContent>
    </NightModal>
  );
}

const styles = StyleSheet.create({
  hint: { paddingBottom: 10 },
});
