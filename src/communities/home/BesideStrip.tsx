import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ConstellationDetail } from '@/core/constellationRecords';
import { useUnreadTotal } from '@/core/stores/useUnreadTotal';
import { openConstellations } from '@/navigation';
import { flyHome } from '@/ui/flight/flight';
import { InConstellation } from '../InConstellation';
import { NightScreen } from '../NightScreen';
import type { HomeProps } from './ConstellationHome';
import { SideStrip } from './SideStrip';

type Props = Omit<HomeProps, 'nebula'> & { children: (c: ConstellationDetail) => ReactNode };

/** In a wide window: what is shown of one constellation, in columns, beside the strip of all of mine. */
export function BesideStrip({ cid, onSwitch, onAdd, children }: Props) {
  const insets = useSafeAreaInsets();
  const unread = useUnreadTotal();
  return (
    <NightScreen>
      <View style={[styles.columns, { paddingTop: insets.top }]}>
        <SideStrip
          current={cid}
          homeCount={unread}
          onHome={() => flyHome()}
          onAll={openConstellations}
          onPick={onSwitch}
          onAdd={onAdd}
        />
        {/* What stands here keeps nothing more free for the phone's bar above. */}
        <SafeAreaInsetsContext.Provider value={{ ...insets, top: 0 }}>
          <InConstellation cid={cid} frame={(meanwhile) => meanwhile}>
            {children}
          </InConstellation>
        </SafeAreaInsetsContext.Provider>
      </View>
    </NightScreen>
  );
}

const styles = StyleSheet.create({ columns: { flex: 1, flexDirection: 'row' } });
