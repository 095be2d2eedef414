/*
 * Puts the profile's pictures, text fields, board, audiences and username on one screen around a
 * single form object. The sections get that form and write their edits into it; the header's Save
 * passes it on through useSaving. Saving and cancelling share one leave function, but cancelling
 * goes through askFirst, which is told whether anything changed. While a save runs, the whole body
 * is out of reach.
 */
import { use } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeepRunning } from '@/core/keepRunning';
import type { SessionUser } from '@/core/records';
import { useSession } from '@/core/session';
import { Notice } from '@/ui/controls';
import { column } from '@/ui/layout';
import { Reachable } from '@/ui/Reachable';
import { Screen } from '@/ui/Screen';
import { askFirst } from '@/ui/unsavedForms';
import { useBack } from '@/ui/useBack';
import { InFrontContext } from '@/ui/useWhileSeen';
import { AboutFields } from './AboutFields';
import { Audiences } from './Audiences';
import { BoardSection } from './BoardSection';
import { HeaderPill } from './HeaderPill';
import { LoadState } from './LoadState';
import { Pictures } from './Pictures';
import { StatusField, StatusMessage } from './StatusFields';
import { Username } from './Username';
import { useLeaving } from './useLeaving';
import { useProfileForm } from './useProfileForm';
import { useSaving } from './useSaving';

/** Changes my own profile. Nothing is sent before "Save". */
export function EditProfile() {
  // Without a signed-in user nothing is drawn, so Editor and its hooks can count on me being
  // there.
  const me = useSession((s) => s.user);
  return me && <Editor me={me} />;
}

function Editor({ me }: { me: SessionUser }) {
  const insets = useSafeAreaInsets();
  const form = useProfileForm(me);
  const { now, isChanged, canSave } = form;
  const leave = useLeaving();
  const { busy, problem, save } = useSaving(form, leave);
  useKeepRunning(isChanged);

  // Whatever else closes it leaves the edits in their store.
  const cancel = askFirst(isChanged, leave);
  // Both conditions matter: an unchanged form has nothing to ask about, and a screen behind
  // another one must not answer for the one in front.
  useBack(cancel, use(InFrontContext) && isChanged);

  // Sections depend on the two loads separately. A failed status hides its field, but a message
  // already in the form stays visible. The board and the audiences need the loaded profile, while
  // the username only waits until that load has ended, either way.
  return (
    <Screen
      title="Edit profile"
      scroll={false}
      onBack={cancel}
      contentStyle={styles.unpadded}
      right={<HeaderPill label={busy ? 'Saving…' : 'Save'} ok={canSave} busy={busy} onPress={save} />}
    >
      {problem && (
        <View style={[column, styles.problem]}>
          <Notice>{problem}</Notice>
        </View>
      )}
      {/* What would be typed while it is being saved would be lost. */}
      <Reachable
        when={!busy}
        takesKeyboard={false}
        pointerEvents={busy ? 'none' : 'auto'}
        style={styles.fill}
      >
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[column, styles.content, { paddingBottom: insets.bottom + 24 }]}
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
          {(form.profile.data || form.profile.failed) && <Username name={me.username} />}
        </ScrollView>
      </Reachable>
    </Screen>
  );
}

/**
 * The screen's own bottom padding is taken away because the scrolled content brings its own: the
 * safe-area inset plus 24, so an inset of 34 gives 58.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  unpadded: { paddingBottom: 0 },
  problem: { paddingHorizontal: 16, paddingBottom: 12 },
  content: { paddingHorizontal: 16 },
  fields: { gap: 18, paddingTop: 22 },
});
