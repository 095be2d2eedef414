/**
 * What the first screens need. The rest is imported from its own file, as `@/rules/forums`, so that a browser loads
 * it with the screen that uses it.
 */
export * from './accounts';
export * from './attachments';
export * from './avatars';
export * from './bodies';
export * from './calendar';
export * from './chats';
export * from './codes';
export * from './constellationColors';
export * from './constellationPayloads';
export * from './eventLines';
export * from './fireflies';
export * from './games';
export * from './gifs';
export * from './glows';
export * from './hexA';
export * from './highlight';
export * from './hosts';
export * from './limits';
export * from './markup';
export * from './mentions';
export * from './paused';
export * from './people';
export * from './presence';
export * from './quietHours';
export * from './scrub';
export * from './sounds';
export * from './streams';
export * from './text';
export type { Thread } from './threads';
export * from './times';
export * from './trivia';
export * from './watchLinks';
export * from './watchState';
export * from './zones';
