/** Watching together looks the same in every theme and with every accent. */
export const look = {
  ink: '#F5EDE6',
  muted: '#D9C2B1',
  accent: '#F47A1F',
  accentInk: '#2A1406',
  /** Links and pressed words on the dark ground. */
  link: '#FFA55A',
  button: '#3A2A22',
  panel: 'rgba(18,12,10,0.72)',
  line: 'rgba(245,237,230,0.16)',
};
