import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeepRunning } from '@/core/keepRunning';
import type { SessionUser } from '@/core/records';
import { useSession } from '@/core/session';
import { onSystemBack } from '@/platform/systemBack';
import { displayNameProblem } from '@/rules';
import { Notice } from '@/ui/controls';
import { useKeyCommand } from '@/ui/keyCommands';
import { confirm, dismissTopOverlay } from '@/ui/overlays';
import { Reachable } from '@/ui/Reachable';
import { goBack, Screen } from '@/ui/Screen';
import { useBusy } from '@/ui/useBusy';
import { AboutFields } from './AboutFields';
import { Audiences } from './Audiences';
import { BoardSection } from './BoardSection';
import { HeaderPill } from './HeaderPill';
import { LoadState } from './LoadState';
import { Pictures } from './Pictures';
import { forgetEdits } from './profileEdits';
import { StatusField, StatusMessage } from './StatusFields';
import { saveProfile } from './saveProfile';
import { Username } from './Username';
import { useProfileForm } from './useProfileForm';

/** Changes my own profile. Nothing is sent before "Save". */
export function EditProfile() {
  const me = useSession((s) => s.user);
  return me && <Editor me={me} />;
}

function Editor({ me }: { me: SessionUser }) {
  const insets = useSafeAreaInsets();
  const form = useProfileForm(me);
  const { now, changes, isChanged, canSave } = form;
  const leave = useLeaving();
  const { busy, run } = useBusy();
  const [problem, setProblem] = useState<string | null>(null);
  useKeepRunning(isChanged);

  const cancel = async () => {
    const sure =
      !isChanged || (await confirm({ title: 'Discard changes?', confirmLabel: 'Discard', danger: true }));
    if (sure) leave();
  };
  useSystemBack(isChanged, cancel);

  const save = async () => {
    const wrongName = displayNameProblem(now.displayName.trim());
    setProblem(wrongName);
    if (wrongName) return;
    Keyboard.dismiss();
    const saved = await run(async () => ({ problem: await saveProfile(changes) }));
    if (!saved) return;
    setProblem(saved.problem);
    if (saved.problem === null) leave();
  };

  return (
    <Screen
      title="Edit profile"
      scroll={false}
      onBack={cancel}
      contentStyle={styles.unpadded}
      right={<HeaderPill label={busy ? 'Saving…' : 'Save'} ok={canSave} busy={busy} onPress={save} />}
    >
      {problem && (
        <View style={styles.problem}>
          <Notice>{problem}</Notice>
        </View>
      )}
      {/* What would be typed while it is being saved would be lost. */}
      <Reachable when={!busy} pointerEvents={busy ? 'none' : 'auto'} style={styles.fill}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.column, { paddingBottom: insets.bottom + 24 }]}
        >
          <LoadState form={form} />
          <Pictures form={form} me={me} />
          <View style={styles.fields}>
            {!form.status.failed && <StatusField form={form} />}
            <AboutFields form={form}>
              {(!form.status.failed || now.statusText) && <StatusMessage form={form} />}
            </AboutFields>
          </View>
          {form.profile.data && (
            <>
              <BoardSection />
              <Audiences form={form} />
            </>
          )}
          <Username name={me.username} />
        </ScrollView>
      </Reachable>
    </Screen>
  );
}

/** Leaves the editor, once. What was changed goes when it is out of sight. */
function useLeaving() {
  const navigation = useNavigation();
  const isDone = useRef(false);
  useEffect(
    () => () => {
      if (isDone.current) forgetEdits();
    },
    [],
  );
  return () => {
    if (isDone.current || !navigation.isFocused()) return;
    isDone.current = true;
    // While it was being saved, somebody may have been asked whether to discard it.
    dismissTopOverlay();
    goBack();
  };
}

/** The phone's back button asks as the one in the header does, and so does a keyboard's Escape. */
function useSystemBack(isChanged: boolean, cancel: () => void) {
  const asks = useIsFocused() && isChanged;
  const back = useEffectEvent(cancel);
  useKeyCommand('escape', cancel, asks);
  useEffect(() => {
    if (!asks) return;
    return onSystemBack(() => {
      back();
      return true;
    });
  }, [asks]);
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  unpadded: { paddingBottom: 0 },
  problem: { paddingHorizontal: 16, paddingBottom: 12 },
  column: { width: '100%', maxWidth: 680, alignSelf: 'center', paddingHorizontal: 16 },
  fields: { gap: 18, paddingTop: 22 },
});
