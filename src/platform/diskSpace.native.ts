import { Paths } from 'expo-file-system';

/** What the phone needs itself. */
const SPARE = 2 ** 20;

/** Whether the phone can still hold a file of this size. */
export const hasRoomFor = (bytes: number): boolean => Paths.availableDiskSpace > bytes + SPARE;
