/** A real link: the browser shows its address, and opens or copies it as the user likes. */
export const linkText = (url: string, _onLongPress?: () => void) => ({
  href: url,
  hrefAttrs: { target: '_blank', rel: 'noopener noreferrer' },
});
