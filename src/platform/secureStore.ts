import * as SecureStore from 'expo-secure-store';

/** The phone's keystore. Reading fails while it is locked, as it can be right after the phone starts. */
export const readSecret = (key: string): Promise<string | null> => SecureStore.getItemAsync(key);

export const writeSecret = (key: string, value: string | null): Promise<void> =>
  value === null ? SecureStore.deleteItemAsync(key) : SecureStore.setItemAsync(key, value);
