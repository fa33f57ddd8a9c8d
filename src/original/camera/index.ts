export { pickPhoto } from './scriptReading';
