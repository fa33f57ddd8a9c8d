export { BookManager } from './BookManager';
