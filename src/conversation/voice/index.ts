export { RecordButton } from './RecordButton';
export { useVoice } from './useVoice';
export { VoiceRecorderBar } from './VoiceRecorderBar';
export { WaitingNotes } from './WaitingNotes';
