import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { FileUpload } from './fileUpload';

const mockFolder = mkdtempSync(path.join(tmpdir(), 'phone-'));
const mockSent: Buffer[] = [];

/** The phone's files, as far as an upload uses them. */
jest.mock('expo-file-system', () => {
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
          return bytes.subarray(0, fs.readSync(file, bytes, 0, length, this.offset));
        },
        writeBytes(bytes: Uint8Array) {
          fs.writeSync(file, bytes, 0, bytes.length, this.offset);
        },
        close: () => fs.closeSync(file),
      };
    }
    copy = async (to: File) => fs.copyFileSync(this.at, to.at);
    write = (bytes: Uint8Array) => fs.writeFileSync(this.at, bytes);
    delete = () => fs.unlinkSync(this.at);
    async upload() {
      mockSent.push(fs.readFileSync(this.at));
      return { status: 200, body: '' };
    }
  }
  const Paths = { cache: mockFolder, info: (at: string) => ({ exists: fs.existsSync(at) }) };
  return { File, Paths, FileMode: { ReadOnly: 'r' }, UploadType: {} };
});

const { uploadFile } = jest.requireActual<{ uploadFile: (upload: Partial<FileUpload>) => Promise<unknown> }>(
  './uploadFile.native',
);

const box = (type: string, inside: string) =>
  `${String.fromCharCode(0, 0, 0, 8 + inside.length)}${type}${inside}`;

test.each([
  [
    'a photo',
    '\xff\xd8\xff\xfe\0\x07Paris\xff\xda\0\x02picture\xff\xd9',
    '\xff\xd8\xff\xda\0\x02picture\xff\xd9',
  ],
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
