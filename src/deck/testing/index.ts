export * from './slides';
