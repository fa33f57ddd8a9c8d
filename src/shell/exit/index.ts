export { saveEverything } from './exit';
