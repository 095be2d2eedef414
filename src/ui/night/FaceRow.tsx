import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Person } from '@/core/records';
import { Face } from './Face';
import { N } from './palette';

type Props = {
  people: Person[];
  size: number;
  /** The colour of what lies beneath, which keeps the faces apart. */
  bg?: string;
  overlap?: number;
  /** After the last face. */
  children?: ReactNode;
};

/** A few faces, one over the other. What stands beside them says who it is. */
export const FaceRow = ({ people, size, bg = N.card, overlap = 6, children }: Props) => (
  <View aria-hidden style={styles.row}>
    {people.map((user, at) => (
      <Face
        key={user.id}
        user={user}
        size={size}
        ring={`0 0 0 2px ${bg}`}
        style={at > 0 && { marginLeft: -overlap }}
      />
    ))}
    {children}
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row' } });
