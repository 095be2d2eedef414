/**
 * What a button made of text takes; only `onLongPress` may be left out.
 */
export type ButtonTextProps = {
  children: string;
  label: string;
  color: string;
  background: string;
  onPress: () => void;
  onLongPress?: () => void;
};
