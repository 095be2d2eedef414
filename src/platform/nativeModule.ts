import { requireOptionalNativeModule } from 'expo';
import type { QuivelNative } from './nativeModuleTypes';

/** Null in a build without the module. */
export const nativeModule = requireOptionalNativeModule<QuivelNative>('QuivelNative');
