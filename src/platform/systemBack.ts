import { BackHandler } from 'react-native';

/** Hears the phone's back button or gesture; true says that it is dealt with. The newest listener is asked first. */
export function onSystemBack(handle: (byEscape: boolean) => boolean): () => void {
  const listener = BackHandler.addEventListener('hardwareBackPress', () => handle(false));
  return () => listener.remove();
}
