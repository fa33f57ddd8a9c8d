export { useLoaded } from './viewHost';
