/*
 * Checks which photos the viewer gets and where it starts, with and without the chat's messages.
 */
import { message } from '../../../test/records';
import { photosToView } from './photoList';

const photo = (id: string) => ({ id, kind: 'image', name: id, size: 1 });
/**
 * An image by its kind, yet it must not appear among the photos.
 */
const sticker = { ...photo('s'), sticker: true as const };
const file = { id: 'f', kind: 'file', name: 'f', size: 1 };

test('the viewer begins at the photo that was tapped, whatever else its message and chat hold', () => {
  const tapped = message({ id: 'b', attachments: [sticker, file, photo('2'), photo('3')] });
  const before = message({ id: 'a', attachments: [photo('1')] });
  const ids = (messages?: (typeof tapped)[]) => {
    // Index 3 counts the sticker and the file too, while start counts photos alone: 2 in '123', 1
    // in '23'.
    const { list, start } = photosToView({ message: tapped, index: 3, messages });
    return [list.map((each) => each.photo.id).join(''), start];
  };
  expect(ids([before, tapped])).toEqual(['123', 2]);
  // Opened from elsewhere, or deleted since.
  expect(ids()).toEqual(['23', 1]);
  expect(ids([before])).toEqual(['23', 1]);
});
