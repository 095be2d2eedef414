/**
 * What a key asks of the player: Space and k both give 'playOrPause'.
 */
export type PlayerAction = 'playOrPause' | 'back' | 'forward';
