export const OAUTH_APP_NAME_MAX = 40;
export const OAUTH_REDIRECTS_MAX = 5;
export const OAUTH_APPS_PER_DEVELOPER_MAX = 10;
export const DEVELOPER_TERMS_VERSION = '2026-09-01';

/** What an app may ask for beyond the basic profile. */
export const OAUTH_OPTIONAL_SCOPES = [
  { id: 'email', name: 'Email', what: 'Your email address (only if you agree each time).' },
  { id: 'roles', name: 'Roles in constellations', what: 'Your roles in constellations you pick.' },
] as const;

export type OAuthScope = 'openid' | 'profile' | (typeof OAUTH_OPTIONAL_SCOPES)[number]['id'];

export const isOAuthScope = (value: unknown): value is OAuthScope =>
  value === 'openid' || value === 'profile' || OAUTH_OPTIONAL_SCOPES.some(({ id }) => id === value);

const REDIRECT_MAX = 300;

const NOT_AN_ADDRESS = 'That’s not an address (like https://your-app.example/callback).';
const BAD_SCHEME = 'That kind of address can’t be used.';

const LOCAL_HOSTS = ['localhost', '127.0.0.1', '[::1]'];
const REFUSED_SCHEMES = ['javascript', 'data', 'file', 'vbscript', 'blob', 'about', 'ftp', 'ws', 'wss'];

/** What is wrong with the address that people return to after signing in to an app; null if nothing is. */
export function redirectUriProblem(typed: string) {
  const address = /^([a-z][a-z0-9+.-]*):\/\/([^/?#\s]*)(?:[/?][^#\s]*)?(#.*)?$/i.exec(typed);
  if (!address) return NOT_AN_ADDRESS;
  const [, scheme = '', authority = '', fragment] = address;
  if (typed.length > REDIRECT_MAX) return 'Return addresses can be up to 300 characters.';
  if (fragment !== undefined) return 'Leave out the # part.';
  if (authority.includes('@')) return 'Leave the user name and password out of the address.';

  const host = authority.replace(/:\d+$/, '').toLowerCase();
  const kind = scheme.toLowerCase();
  if (kind === 'https') return host ? null : NOT_AN_ADDRESS;
  if (kind === 'http')
    return LOCAL_HOSTS.includes(host) ? null : 'Use https (http only works for localhost while developing).';
  return REFUSED_SCHEMES.includes(kind) || kind.length < 3 ? BAD_SCHEME : null;
}
