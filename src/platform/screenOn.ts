import { nativeModule } from './nativeModule';

const reasons = new Set<unknown>();

/** A phone's screen goes dark when nobody touches it for a while. It stays on as long as there is a reason for it. */
export function keepScreenOn(reason: unknown, on: boolean): void {
  if (on) reasons.add(reason);
  else reasons.delete(reason);
  nativeModule?.keepScreenOn(reasons.size > 0);
}
