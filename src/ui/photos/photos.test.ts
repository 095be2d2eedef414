import { baseScale, circleFor, cropRect, hold } from './cropGeometry';
import { mediaName } from './mediaName';

test.each([
  ['IMG_0042.HEIC', 'image/jpeg', 'image', 'IMG_0042.jpg'],
  ['scan.heic', 'image/heic', 'image', 'scan.heic'],
  ['clip.final.MOV', 'video/quicktime', 'video', 'clip.final.mov'],
  [null, undefined, 'video', 'Video 3.mp4'],
  [null, undefined, 'image', 'Photo 3.jpg'],
  [null, 'image/png', 'image', 'Photo 3.png'],
])('%s (%s) is sent as a %s called %s', (fileName, mimeType, type, name) => {
  expect(mediaName({ fileName, mimeType, type }, 2)).toBe(name);
});

test('the crop is the square under the circle, however far the photo is moved or zoomed', () => {
  const image = { width: 3000, height: 2000 };
  const circle = circleFor(390);
  const shown = image.width * baseScale(image, circle);
  const farLeft = hold(-9999, shown, 1, circle);
  expect(farLeft).toBeCloseTo(-89.5);
  expect(cropRect(image, circle, 1, 0, 0)).toEqual({ originX: 500, originY: 0, width: 2000, height: 2000 });
  expect(cropRect(image, circle, 1, farLeft, 0)).toMatchObject({ originX: 1000, originY: 0, width: 2000 });
  expect(cropRect(image, circle, 5, 0, 0)).toMatchObject({ width: 400, height: 400 });
});
