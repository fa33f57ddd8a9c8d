export { type Feature, features, type ScreenProps } from './features';
