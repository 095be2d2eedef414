export * from './hosts';
export * from './text';
