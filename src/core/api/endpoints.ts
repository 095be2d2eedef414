export * from './account';
export * from './calls';
export * from './conversations';
export * from './messageExtras';
export * from './people';
