export { DocumentImport } from './DocumentImport';
export { ImportMethod1Panel } from './ImportMethod1Panel';
