// The rows and files of modules call an encyclopedia "topical", and so do the lists and searches that take their category as
// it is. To importers, menus and the reader it is an "encyclopedia". Only here one word becomes the other.

/** Of a stored category: what the rest of the app calls such a module. */
export const kindOfCategory = (category: string): string => (category === 'topical' ? 'encyclopedia' : category);

/** What rows and files say of a module of this kind. */
export const categoryOfKind = (kind: string): string => (kind === 'encyclopedia' ? 'topical' : kind);
