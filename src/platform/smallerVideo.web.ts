import type { VideoShape } from './videoShape';

/** A browser sends videos as they are. */
export const makesVideosSmaller = false;
export const smallerVideo = async (uri: string, _shape: VideoShape): Promise<string> => uri;
