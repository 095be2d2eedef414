/*
 * Sets a screen's children beside the strip of constellations and the column of nebulas.
 * BesideStrip passes the constellation to the function inside it, and switching, adding and
 * picking a nebula are all given backToConstellation.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { backToConstellation } from '@/navigation';
import { Reachable } from '@/ui/Reachable';
import { BesideStrip } from './BesideStrip';
import { NebulaColumn } from './NebulaColumn';
import { useAdding } from './useAdding';

type Props = { cid: string; nid: string; children: ReactNode };

/** In a wide window: a screen that lies above a nebula leaves the columns beside that where they are. */
export function BesideNebulas({ cid, nid, children }: Props) {
  const { add, sheet } = useAdding(backToConstellation);
  return (
    <>
      <BesideStrip cid={cid} onSwitch={backToConstellation} onAdd={add}>
        {(c) => (
          <>
            <NebulaColumn c={c} shown={nid} onPick={(other) => backToConstellation(cid, other)} />
            <Reachable when takesKeyboard="atOnce" style={styles.main}>
              {children}
            </Reachable>
          </>
        )}
      </BesideStrip>
      {sheet}
    </>
  );
}

/**
 * The column of nebulas has a fixed width, so flex gives the children whatever width is left.
 */
const styles = StyleSheet.create({ main: { flex: 1, minWidth: 0 } });
