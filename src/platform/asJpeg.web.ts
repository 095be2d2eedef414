import type { PhotoFile } from './photoFile';

/** At a computer, a photo is a file like any other. */
export const asJpeg = async (photo: PhotoFile, _quality: number): Promise<PhotoFile> => photo;
