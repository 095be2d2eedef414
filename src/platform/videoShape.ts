/** What a video is made into: its size in points, and how many bits a second of its picture takes. */
export type VideoShape = { width: number; height: number; bitrate: number };
