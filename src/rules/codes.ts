export const TWO_STEP_CODE_LENGTH = 6;
export const BACKUP_CODE_PATTERN = /^[A-Za-z0-9]{4}-?[A-Za-z0-9]{4}$/;
export const QR_ID_PATTERN = /^[A-Za-z0-9_-]{22}$/;

const digitsOf = (text: string) => text.replace(/[^0-9]/g, '');

/** A two-step code or a backup code, as the server takes it. */
export function cleanCode(typed: string) {
  const packed = typed.replace(/\s/g, '');
  return BACKUP_CODE_PATTERN.test(packed)
    ? packed.toLowerCase()
    : digitsOf(typed).slice(0, TWO_STEP_CODE_LENGTH);
}

/** "+" and digits; ten digits without a country are taken for North American ones. */
export function phoneE164(typed: string) {
  const digits = digitsOf(typed);
  if (typed.trim().startsWith('+')) return digits.length >= 8 && digits.length <= 15 ? `+${digits}` : null;
  if (digits.length === 10) return `+1${digits}`;
  return digits.length === 11 && digits.startsWith('1') ? `+${digits}` : null;
}

export const maskPhone = (phone: string) => `•••• ${phone.slice(-4)}`;

export function deviceAppName(platform: string | null | undefined) {
  switch (platform) {
    case 'ios':
      return 'Quivel for iPhone & iPad';
    case 'android':
      return 'Quivel for Android';
    case 'web':
      return 'Quivel in a browser';
    default:
      return 'Quivel Desktop';
  }
}
