import { StyleSheet } from 'react-native';
import { useStrongNight } from '../theme';

/** In high contrast: an edge that is seen, in place of the usual one. */
export const useStrongEdge = () => useStrongNight() && styles.edge;

const styles = StyleSheet.create({ edge: { borderColor: '#a39286' } });
