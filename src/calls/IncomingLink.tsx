import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { showOverLockScreen } from '@/core/device/native';
import { Spinner } from '@/ui/controls';
import { goBack } from '@/ui/Screen';
import { openIncomingFromLink } from './engine/links';

type Props = { callId: string; answers: boolean; video: boolean };

/** Where a call's notification leads. It leaves at once: the call itself shows above every screen. */
export function IncomingLink({ callId, answers, video }: Props) {
  useEffect(() => {
    showOverLockScreen(true);
    goBack();
    openIncomingFromLink(callId, answers, video);
  }, [callId, answers, video]);
  return (
    <View style={styles.screen}>
      <Spinner />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#1C1210' },
});
