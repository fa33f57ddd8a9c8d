export { BookForm } from './BookForm';
export { BookPages } from './BookPages';
