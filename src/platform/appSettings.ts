import { Linking } from 'react-native';
import type { AskedPermission } from './askedPermission';

/** The app's own page in the phone's settings, with its permissions. */
export const openAppSettings = (_wanted?: AskedPermission): Promise<void> => Linking.openSettings();
