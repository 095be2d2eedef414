/** A constellation and its nebulas, fetched together: one leads to the other at a touch. */
export { BesideNebulas } from './home/BesideNebulas';
export { ConstellationHome } from './home/ConstellationHome';
export { MembersScreen } from './members/MembersScreen';
export { NebulaScreen } from './nebulas/NebulaScreen';
export { NebulaSheetHost } from './nebulas/NebulaSheet';
export { ConstellationSearch } from './search/ConstellationSearch';
export { VoiceScreen } from './voice/VoiceScreen';
