import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { takeAnswer } from '@/core/device/native';
import { Spinner } from '@/ui/controls';
import { goBack } from '@/ui/Screen';
import { openIncomingFromLink } from './engine/links';

/**
 * Where a call's notification leads. It leaves at once: the call itself shows above every screen. Anybody can write this
 * address, so whether "Answer" was pressed is what the phone says.
 */
export function IncomingLink({ callId }: { callId: string }) {
  useEffect(() => {
    goBack();
    const answer = takeAnswer(callId);
    openIncomingFromLink(callId, answer !== null, answer === 'video');
  }, [callId]);
  return (
    <View style={styles.screen}>
      <Spinner />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#1C1210' },
});
