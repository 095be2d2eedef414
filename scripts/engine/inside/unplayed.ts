import { knowing } from '../../phone/screen';
import { world } from '../../phone/world';

/** What only pictures and scenes need of a phone: calls, and the second engine, which moves things. */
export const calls = {};
export const tellMover = () => {};

const nothing = () => undefined;
const library = knowing({ getStaticFeatureFlag: () => false, runOnUISync: nothing });
Object.assign(world, {
  __RUNTIME_KIND: 1,
  __workletsModuleProxy: library,
  __reanimatedModuleProxy: library,
});
