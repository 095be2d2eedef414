/**
 * Holds the phone's sounds as three lists of rows and turns a stored id into a row of one of them.
 * The pickers share one lookup that tries the id first and the list's default second, so an
 * unknown or empty id still gives a row. The message picker departs from this for null and
 * undefined, which it sends to the constellation list. An id has meaning only within its list:
 * hollowWood and nightBreeze stand in two of them, while chime stands in one.
 */
export type SoundRow = {
  id: string;
  label: string;
  /** The app's OGG asset. */
  file: string;
  /** The notification sound resource on the phone. */
  native: string;
};

/**
 * Each tuple is read by position, and all four values are strings, so two swapped ones would still
 * compile.
 */
export const soundRows = (
  ...rows: [id: string, label: string, file: string, native: string][]
): readonly SoundRow[] => rows.map(([id, label, file, native]) => ({ id, label, file, native }));

/**
 * There is no chime row here, so a stored 'chime' ends at mmHm, while having no choice at all
 * gives the chime.
 */
export const PHONE_MESSAGE_SOUNDS = soundRows(
  ['mmHm', 'Mm-hm', 'msg-mmhm', 'quivel_msg_mmhm'],
  ['hollowWood', 'Hollow wood', 'hollow-wood', 'quivel_msg_hollow_wood'],
  ['nightBreeze', 'Night breeze', 'night-breeze', 'quivel_msg_night_breeze'],
  ['nudge', 'Nudge', 'msg-nudge', 'quivel_msg_nudge'],
  ['tapShoulder', 'Tap on the shoulder', 'msg-tap-shoulder', 'quivel_msg_tap_shoulder'],
  ['heyHum', 'Hey (hummed)', 'msg-hey-hum', 'quivel_msg_hey_hum'],
  ['brightGlow', 'Bright glow', 'msg-bright-glow', 'quivel_msg_bright_glow'],
  ['doubleNudge', 'Double nudge', 'msg-double-nudge', 'quivel_msg_double_nudge'],
  ['callOut', 'Call out', 'msg-call-out', 'quivel_msg_call_out'],
  ['lanternUp', 'Lantern up', 'msg-lantern-up', 'quivel_msg_lantern_up'],
  ['mmHmQ', 'Mm-hm?', 'msg-mmhm-q', 'quivel_msg_mmhm_q'],
  ['starNudge', 'Star nudge', 'msg-star-nudge', 'quivel_msg_star_nudge'],
  ['ripple', 'Ripple', 'msg-ripple', 'quivel_msg_ripple'],
);

/**
 * phoneMessageSound takes its chime from this list too: without that row, messages with no choice
 * would get skyLantern.
 */
export const PHONE_CONSTELLATION_SOUNDS = soundRows(
  ['lowComet', 'Low comet', 'low-comet', 'quivel_msg_low_comet'],
  ['chime', 'Firefly chime', 'message', 'quivel_message'],
  ['dewdrop', 'Dewdrop', 'dewdrop', 'quivel_msg_dewdrop'],
  ['pebble', 'Pebble', 'pebble', 'quivel_msg_pebble'],
  ['pluck', 'Pluck', 'pluck', 'quivel_msg_pluck'],
  ['sparkTrail', 'Spark trail', 'spark-trail', 'quivel_msg_spark_trail'],
  ['starfall', 'Starfall', 'starfall', 'quivel_msg_starfall'],
  ['fade', 'Fade', 'fade', 'quivel_msg_fade'],
  ['glowOn', 'Bright start', 'glow-on', 'quivel_msg_glow_on'],
  ['blinkIn', 'Blink in', 'blink-in', 'quivel_msg_blink_in'],
  ['hello', 'Quivel hello', 'login', 'quivel_msg_hello'],
  ['comet', 'Comet', 'comet', 'quivel_msg_comet'],
  ['twinStars', 'Twin stars', 'twin-stars', 'quivel_msg_twin_stars'],
  ['constellation', 'Constellation', 'constellation', 'quivel_msg_constellation'],
  ['nebula', 'Nebula', 'nebula', 'quivel_msg_nebula'],
  ['starlightPing', 'Starlight ping', 'starlight-ping', 'quivel_msg_starlight_ping'],
  ['moonrise', 'Moonrise', 'moonrise', 'quivel_msg_moonrise'],
  ['hollowWood', 'Hollow wood', 'hollow-wood', 'quivel_msg_hollow_wood'],
  ['nightBreeze', 'Night breeze', 'night-breeze', 'quivel_msg_night_breeze'],
  ['ember', 'Ember', 'ember', 'quivel_msg_ember'],
  ['orbit', 'Orbit', 'orbit', 'quivel_msg_orbit'],
  ['stardust', 'Stardust', 'stardust', 'quivel_msg_stardust'],
  ['aurora', 'Aurora', 'aurora', 'quivel_msg_aurora'],
  ['skyLantern', 'Lantern', 'sky-lantern', 'quivel_msg_sky_lantern'],
  ['deepSpace', 'Deep space', 'deep-space', 'quivel_msg_deep_space'],
);

export const PHONE_RINGTONES = soundRows(['doowop', 'Doo-wop', 'ring-in-doowop', 'quivel_ringtone']);

/**
 * Must stay the id of a row in PHONE_MESSAGE_SOUNDS, since soundOr has nothing further to fall
 * back on; the other two defaults are bound to their lists in the same way.
 */
export const DEFAULT_PHONE_MESSAGE_SOUND = 'mmHm';
export const DEFAULT_PHONE_RINGTONE = 'doowop';
export const DEFAULT_PHONE_CONSTELLATION_SOUND = 'skyLantern';

const soundIn = (rows: readonly SoundRow[], id: unknown) => rows.find((row) => row.id === id);

/**
 * The cast rests on the fallback being the id of one of the rows, which the type checker doesn't
 * verify.
 */
const soundOr = (rows: readonly SoundRow[], id: unknown, fallback: string) =>
  (soundIn(rows, id) ?? soundIn(rows, fallback)) as SoundRow;

/** Without any choice the old firefly chime stays. */
export const phoneMessageSound = (id: string | null | undefined) =>
  id == null
    ? phoneConstellationSound('chime')
    : soundOr(PHONE_MESSAGE_SOUNDS, id, DEFAULT_PHONE_MESSAGE_SOUND);

/**
 * Null and undefined match no row, so they end at skyLantern just as an unknown id does.
 */
export const phoneConstellationSound = (id: string | null | undefined) =>
  soundOr(PHONE_CONSTELLATION_SOUNDS, id, DEFAULT_PHONE_CONSTELLATION_SOUND);

export const phoneRingtone = (id: string | null | undefined) =>
  soundOr(PHONE_RINGTONES, id, DEFAULT_PHONE_RINGTONE);
