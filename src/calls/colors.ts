/** What belongs to a call looks the same by day and by night. */
export const CALL = {
  /** The colour of who is online, dark enough for white words. */
  green: '#1F7A45',
  red: '#C03221',
  card: '#1C1210',
  strip: '#120D0B',
  orange: '#FFA54A',
  cream: '#FCEBDD',
  white: '#FFFFFF',
  pale: 'rgba(255,255,255,0.7)',
};
