// One file for all of it: what two such files share would join the first load.
export { VoiceBar } from './VoiceBar';
export { VoiceNebula } from './VoiceNebula';
export { VoiceStage } from './VoiceStage';
