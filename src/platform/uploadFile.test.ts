/*
 * Runs the phone's `uploadFile` against real files in a temporary folder, with Expo's file system
 * replaced by one built on Node's. What is uploaded lands in `mockSent`, to be compared with the
 * expected bytes, and `mockPhone.room` limits how much a write can store. The tests share the
 * folder and the name `picked`, and after an upload only that file may be left there.
 */
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { type FileUpload, FullStorage } from './fileUpload';

const mockFolder = mkdtempSync(path.join(tmpdir(), 'phone-'));
const mockSent: Buffer[] = [];
const mockPhone = { room: Number.POSITIVE_INFINITY };

/** The phone's files, as far as an upload uses them. */
jest.mock('expo-file-system', () => {
  // Jest lifts this factory above the imports, so it requires `fs` itself and uses outer variables
  // only if their names begin with `mock`.
  const fs = require('node:fs') as typeof import('node:fs');
  class File {
    at: string;
    constructor(...parts: string[]) {
      this.at = parts.join('/');
    }
    open(mode = 'r+') {
      const file = fs.openSync(this.at, mode);
      return {
        offset: 0,
        size: fs.fstatSync(file).size,
        readBytes(length: number) {
          const bytes = new Uint8Array(length);
          // Near the end of the file fewer bytes are read than were asked for, so the unfilled
          // rest is cut off.
          return bytes.subarray(0, fs.readSync(file, bytes, 0, length, this.offset));
        },
        writeBytes(bytes: Uint8Array) {
          fs.writeSync(file, bytes, 0, bytes.length, this.offset);
        },
        close: () => fs.closeSync(file),
      };
    }
    get exists() {
      return fs.existsSync(this.at);
    }
    get size() {
      return fs.statSync(this.at).size;
    }
    copy = async (to: File) => fs.copyFileSync(this.at, to.at);
    write(bytes: Uint8Array) {
      // With a room of 4, four bytes reach the disk before the error, so a partial file stays
      // behind; infinite room writes everything.
      fs.writeFileSync(this.at, bytes.subarray(0, mockPhone.room));
      if (mockPhone.room < bytes.length) throw new Error('No space left on device');
    }
    delete = () => fs.unlinkSync(this.at);
    async upload() {
      mockSent.push(fs.readFileSync(this.at));
      return { status: 200, body: '' };
    }
  }
  const Paths = {
    cache: mockFolder,
    info: (at: string) => ({ exists: fs.existsSync(at) }),
    get availableDiskSpace() {
      return mockPhone.room;
    },
  };
  return { File, Paths, FileMode: { ReadOnly: 'r' }, UploadType: {} };
});

/**
 * Loaded by a call, since an import would run before `mockFolder` has its value.
 */
const { uploadFile } = jest.requireActual<{ uploadFile: (upload: Partial<FileUpload>) => Promise<unknown> }>(
  './uploadFile.native',
);

// A phone's, as the upload.
jest.mock('./diskSpace', () => jest.requireActual('./diskSpace.native'));

/**
 * The comment segment's length of 7 counts its own two bytes and the five of `Paris`.
 */
const PHOTO = '\xff\xd8\xff\xfe\0\x07Paris\xff\xda\0\x02picture\xff\xd9';

/**
 * The length includes the eight bytes of header, so `isom` gives 8 + 4 = 12. Only its last byte is
 * filled, which holds for up to 247 characters inside.
 */
const box = (type: string, inside: string) =>
  `${String.fromCharCode(0, 0, 0, 8 + inside.length)}${type}${inside}`;

// The film's `udta` becomes a `free` box of the same 13 bytes, so `mdat` stays at its offset,
// while the photo's segment is cut out.
test.each([
  ['a photo', PHOTO, '\xff\xd8\xff\xda\0\x02picture\xff\xd9'],
  [
    'a film',
    box('ftyp', 'isom') + box('moov', box('udta', 'Paris')) + box('mdat', 'film'),
    box('ftyp', 'isom') + box('moov', box('free', '\0\0\0\0\0')) + box('mdat', 'film'),
  ],
  ['a text', 'Paris', 'Paris'],
])('the phone sends %s without its marks, and leaves the file as it is', async (_, text, expected) => {
  const uri = path.join(mockFolder, 'picked');
  writeFileSync(uri, text, 'latin1');
  await uploadFile({ uri });
  expect(mockSent.pop()?.toString('latin1')).toBe(expected);
  expect(readFileSync(uri, 'latin1')).toBe(text);
  expect(readdirSync(mockFolder)).toEqual(['picked']);
});

test('without room for a copy, it says so and leaves nothing behind', async () => {
  const uri = path.join(mockFolder, 'picked');
  writeFileSync(uri, PHOTO, 'latin1');
  // Isn't set back, so a test added below would start with four bytes of room too.
  mockPhone.room = 4;
  await expect(uploadFile({ uri })).rejects.toBeInstanceOf(FullStorage);
  expect(readdirSync(mockFolder)).toEqual(['picked']);
});
