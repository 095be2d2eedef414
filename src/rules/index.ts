export * from './accounts';
export * from './eventLines';
export * from './fireflies';
export * from './hosts';
export * from './markup';
export * from './paused';
export * from './text';
