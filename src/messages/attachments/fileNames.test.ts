/*
 * Pins down how received names become names for saving.
 */
import { savedName, savedPhotoName } from './fileNames';

// The cut counts whole characters, so no duck is split: 55 of them take 220 bytes, within the 255
// a file system allows.
test.each([
  ['report.pdf', 'report.pdf'],
  ['../../etc/passwd', '.._.._etc_passwd'],
  ['..\\boot.ini', '.._boot.ini'],
  ['sea\u202Egnp.exe', 'seagnp.exe'],
  ['.', 'file'],
  ['..', 'file'],
  [' ', 'file'],
  ['', 'file'],
  [`${'長'.repeat(200)}.pdf`, `${'長'.repeat(55)}.pdf`],
  ['🦆'.repeat(100), '🦆'.repeat(55)],
])('a received file called "%s" is saved as "%s"', (name, saved) => {
  expect(savedName(name)).toBe(saved);
});

// ".jpg" has nothing before its dot, hence "photo".
test.each([
  ['IMG_2001.HEIC', 'IMG_2001.webp'],
  ['.jpg', 'photo.webp'],
  ['a.b.c', 'a.b.webp'],
  ['a/b', 'a_b.webp'],
])('a photo called "%s" is saved as "%s"', (name, saved) => {
  expect(savedPhotoName(name)).toBe(saved);
});
