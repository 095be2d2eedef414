const PICTOGRAPH = String.raw`\p{Extended_Pictographic}(?:\uFE0F|[\u{1F3FB}-\u{1F3FF}])?`;
const EMOJI = new RegExp(
  String.raw`[\u{1F1E6}-\u{1F1FF}]{2}|[#*0-9]\uFE0F?\u20E3|${PICTOGRAPH}(?:\u200D${PICTOGRAPH})*`,
  'gu',
);

/** Nearly every text begins so, and none of these letters stands in an emoji. */
const WORD = /^[a-z]/i;

/** Whether a message is nothing but one to ten emoji, which are drawn large. */
export function isJumbo(body: string): boolean {
  const text = body.trim();
  if (!text || text.length > 120 || WORD.test(text)) return false;
  const count = text.match(EMOJI)?.length ?? 0;
  return count > 0 && count <= 10 && /^(?:\s|\uFE0F|\u200D)*$/.test(text.replace(EMOJI, ''));
}
