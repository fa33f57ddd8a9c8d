export { startServer } from './service';
