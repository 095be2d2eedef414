// Native sides that neither jest-expo nor the packages stand in for. No server either: calls stay unanswered.
const { NativeModules } = require('react-native');
const events = { addListener: () => {}, removeListeners: () => {} };
const dialog = { open: async () => ({}), dismiss: async () => true };
Object.assign(NativeModules, {
  LivekitReactNativeModule: { ...events },
  WebRTCModule: { ...events },
  RNCWebViewModule: {},
  RNCDatePicker: dialog,
  RNCTimePicker: dialog,
  RNCMaterialDatePicker: dialog,
  RNCMaterialTimePicker: dialog,
});
globalThis.fetch = () => new Promise(() => {});
// What they would wait for holds nobody up: Jest ends with its last test.
const { setTimeout } = globalThis;
globalThis.setTimeout = (...timer) => setTimeout(...timer).unref();
jest.mock('expo-crypto', () => ({ randomUUID: () => require('node:crypto').randomUUID() }));
jest.mock('expo-media-library', () => ({}));
jest.mock('expo-audio', () => ({ createAudioPlayer: () => ({}), setAudioModeAsync: async () => {} }));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
