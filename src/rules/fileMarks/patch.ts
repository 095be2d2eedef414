/** Stands in a file's place from `from` to `to`. */
export type Patch = { from: number; to: number; by: Uint8Array<ArrayBuffer> };

export type ReadPart = (from: number, to: number) => Uint8Array | Promise<Uint8Array>;

export const cut = (from: number, to: number): Patch => ({ from, to, by: new Uint8Array() });

export const textAt = (bytes: Uint8Array, at: number, length: number) =>
  String.fromCharCode(...bytes.subarray(at, at + length));

export const bytesOf = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

/** A whole number of so many bytes, the highest first. What lies behind the end counts as 0. */
export function numberAt(bytes: Uint8Array, at: number, length: number): number {
  let number = 0;
  for (let i = at; i < at + length; i++) number = number * 256 + (bytes[i] ?? 0);
  return number;
}

/** The same, the lowest first. */
export function lowFirstAt(bytes: Uint8Array, at: number, length: number): number {
  let number = 0;
  for (let i = at + length - 1; i >= at; i--) number = number * 256 + (bytes[i] ?? 0);
  return number;
}

/** Their bytes one after another. */
export function join(...parts: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const all = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let at = 0;
  for (const part of parts) {
    all.set(part, at);
    at += part.length;
  }
  return all;
}

export function numberIn(length: number, number: number): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(length);
  for (let i = length - 1, rest = number; i >= 0; i--, rest = Math.floor(rest / 256)) bytes[i] = rest % 256;
  return bytes;
}
