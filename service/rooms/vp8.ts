/** The numbers that a VP8 packet carries, which have to run on when another stream takes over (RFC 7741). */
export type PictureNumbers = { picture: number; layer: number };

/** Where in a packet they stand. */
function places(payload: Buffer) {
  const [first = 0, more = 0] = payload;
  if (!(first & 0x80)) return { end: 1 };
  let at = 2;
  const picture = more & 0x80 ? at : undefined;
  const isLong = picture !== undefined && ((payload[at] ?? 0) & 0x80) !== 0;
  if (picture !== undefined) at += isLong ? 2 : 1;
  const layer = more & 0x40 ? at++ : undefined;
  if (more & 0x30) at++;
  return { picture, isLong, layer, end: at };
}

export function startsKeyFrame(payload: Buffer) {
  const { end } = places(payload);
  const isStart = ((payload[0] ?? 0) & 0x17) === 0x10;
  return isStart && payload.length > end && ((payload[end] ?? 1) & 1) === 0;
}

export function readNumbers(payload: Buffer): PictureNumbers {
  const { picture, isLong, layer } = places(payload);
  return {
    picture:
      picture === undefined ? 0 : isLong ? payload.readUInt16BE(picture) & 0x7fff : (payload[picture] ?? 0),
    layer: layer === undefined ? 0 : (payload[layer] ?? 0),
  };
}

/** The same packet with numbers that are so much higher. */
export function shiftNumbers(payload: Buffer, by: PictureNumbers) {
  const { picture, isLong, layer } = places(payload);
  const now = readNumbers(payload);
  const shifted = Buffer.from(payload);
  const next = now.picture + by.picture;
  if (picture !== undefined && isLong) shifted.writeUInt16BE(0x8000 | (next & 0x7fff), picture);
  else if (picture !== undefined) shifted[picture] = next & 0x7f;
  if (layer !== undefined) shifted[layer] = (now.layer + by.layer) & 0xff;
  return shifted;
}
