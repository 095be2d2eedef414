import { cutText } from './text';

export const ERROR_MESSAGE_MAX = 300;
export const ERROR_STACK_MAX = 4000;

/** Takes out of an error's text what could name a person or open an account. */
export function scrubError(text: string, limit: number) {
  const scrubbed = hideEmails(text)
    .replace(/\b[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}\b/gi, '<id>')
    .replace(/(?<!\w)(?:Bearer\s+)?[\w-]{32,}/g, '<token>')
    .replace(/(\/(?:i|qr-login)\/)[\w-]+/g, '$1<code>')
    .replace(/\b[0-9]{6,}\b/g, '<number>')
    .replace(/([/\\](?:Users|home)[/\\])[^/\\\s]+/gi, '$1<user>')
    .replace(/[?&](?:token|secret|code|key)=[^&\s]+/gi, '?<hidden>');
  return cutText(scrubbed, limit);
}

/** From each "@" outwards: a pattern for the whole address takes seconds on a long run of letters. */
function hideEmails(text: string) {
  let result = '';
  let done = 0;
  for (const { 0: host, index } of text.matchAll(/@[A-Za-z0-9.-]+\.[A-Za-z]{2,}/g)) {
    let start = index;
    while (start > done && /[A-Za-z0-9._%+-]/.test(text.charAt(start - 1))) start--;
    if (start === index) continue;
    result += `${text.slice(done, start)}<email>`;
    done = index + host.length;
  }
  return result + text.slice(done);
}
