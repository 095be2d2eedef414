/*
 * Tests picking, naming and cropping photos with the phone's picker and image manipulator replaced
 * by mocks. The mocked files have telling addresses, "picked", "still", "jpeg" and "taken", so an
 * expected `uri` shows which way a photo went.
 */
import { eventually } from '../../../test/client';
import { answerChoice, useOverlayStack } from '../overlays';
import { baseScale, circleFor, cropRect, hold } from './cropGeometry';
import { develop } from './develop';
import { mediaName } from './mediaName';
import { type PickedMedia, pickChatMedia, pickHeaderPhoto, pickSquarePhoto } from './pickPhotos';

type Options = { quality?: number; allowsEditing?: boolean };
/**
 * Each part of the GIF and JPEG test sets `mimeType` before it picks; the mock reads this object
 * at the time of the call. Jest lets a mock factory use an outer variable when its name begins
 * with `mock`.
 */
const mockPicked = {
  uri: 'picked',
  width: 30,
  height: 20,
  fileName: 'IMG_1.HEIC',
  type: 'image',
  mimeType: '',
};

/** As on a phone: whoever asks for a smaller or a cut photo gets a new file, in which nothing moves. */
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: async ({ quality = 1, allowsEditing }: Options) => ({
    assets: [quality < 1 || allowsEditing ? { ...mockPicked, uri: 'still' } : mockPicked],
  }),
  requestCameraPermissionsAsync: async () => ({ granted: true }),
  // It films only for those who want nothing else.
  launchCameraAsync: async ({ mediaTypes }: { mediaTypes: string[] }) => ({
    assets: [{ uri: 'taken', type: `${mediaTypes}` === 'videos' ? 'video' : 'image' }],
  }),
}));
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: {},
  manipulateAsync: async () => ({ uri: 'jpeg', width: 30, height: 20 }),
}));
jest.mock('@/platform/asJpeg', () => jest.requireActual('../../platform/asJpeg.ts'));
jest.mock('@/platform/camera', () => jest.requireActual('../../platform/camera.ts'));

test('a GIF is sent as it was picked, and a photo that few can show as JPEG', async () => {
  mockPicked.mimeType = 'image/gif';
  const gif = { uri: 'picked', type: 'image/gif' };
  // Nobody answers a crop question here, so this would wait forever if a GIF were sent to the
  // cropper.
  expect(await pickSquarePhoto()).toEqual(gif);
  expect(await pickHeaderPhoto()).toEqual(gif);
  expect(await pickChatMedia('library', 1)).toMatchObject([gif]);
  mockPicked.mimeType = 'image/heic';
  expect(await pickHeaderPhoto()).toEqual({ uri: 'jpeg', type: 'image/jpeg' });
  const [photo] = (await pickChatMedia('library', 1)) as PickedMedia[];
  // It's shown at once, and made ready meanwhile.
  expect(photo).toMatchObject({ uri: 'picked' });
  // Picking left the name as IMG_1.HEIC, since the type was still HEIC; the ending changes only
  // with the new type.
  expect(photo && (await develop(photo))).toMatchObject({
    uri: 'jpeg',
    type: 'image/jpeg',
    name: 'IMG_1.jpg',
  });
});

test.each([
  ['IMG_0042.HEIC', 'image/jpeg', 'image', 'IMG_0042.jpg'],
  ['scan.heic', 'image/heic', 'image', 'scan.heic'],
  ['clip.final.MOV', 'video/quicktime', 'video', 'clip.final.mov'],
  [null, undefined, 'video', 'Video 3.mp4'],
  [null, undefined, 'image', 'Photo 3.jpg'],
  [null, 'image/png', 'image', 'Photo 3.png'],
])('%s (%s) is sent as a %s called %s', (fileName, mimeType, type, name) => {
  // The index counts from 0, so 2 gives the "3" in the names made up for nameless files.
  expect(mediaName({ fileName, mimeType, type }, 2)).toBe(name);
});

test.each([
  ['videos', 'Video 1.mp4'],
  ['images', 'Photo 1.jpg'],
  [null, null],
])('the camera for a chat is asked for %s', async (choice, name) => {
  // Not awaited yet: it settles only once the sheet, which opens meanwhile, has been answered
  // below.
  const taken = pickChatMedia('camera', 3);
  await eventually(() => expect(useOverlayStack.getState().stack).toHaveLength(1));
  const [question] = useOverlayStack.getState().stack;
  if (question?.kind === 'sheet') answerChoice(question, choice);
  // A null name stands for a dismissed sheet, and then the whole result must be null.
  expect(await taken).toEqual(name && [expect.objectContaining({ uri: 'taken', name })]);
});

test('the crop is the square under the circle, however far the photo is moved or zoomed', () => {
  const image = { width: 3000, height: 2000 };
  const circle = circleFor(390);
  const shown = image.width * baseScale(image, circle);
  const farLeft = hold(-9999, shown, 1, circle);
  // The circle is 390 - 32 = 358 and the photo 537 wide, so (537 - 358) / 2 = 89.5 is the furthest
  // it goes.
  expect(farLeft).toBeCloseTo(-89.5);
  expect(cropRect(image, circle, 1, 0, 0)).toEqual({ originX: 500, originY: 0, width: 2000, height: 2000 });
  // 89.5 points at a scale of 0.179 are 500 pixels, which moves the origin from 500 to 1000, the
  // last place where 2000 still fit into 3000.
  expect(cropRect(image, circle, 1, farLeft, 0)).toMatchObject({ originX: 1000, originY: 0, width: 2000 });
  expect(cropRect(image, circle, 5, 0, 0)).toMatchObject({ width: 400, height: 400 });
});
