export * from './';
export * from './accounts';
export * from './eventLines';
export * from './fireflies';
export * from './hosts';
export * from './paused';
export * from './text';
