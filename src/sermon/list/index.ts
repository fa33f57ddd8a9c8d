// For the other views of the library.
export * from './facets';
export * from './filters';
export * from './sermonFacts';
