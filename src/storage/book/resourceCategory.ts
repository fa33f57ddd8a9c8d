// An encyclopedia is called "topical" in the rows and files of modules, and "encyclopedia" where it is imported, read and
// named to the user. Nothing else translates between the two.

/** Of a stored category: what the rest of the app calls such a module. */
export const kindOfCategory = (category: string): string => (category === 'topical' ? 'encyclopedia' : category);

/** What rows and files say of a module of this kind. */
export const categoryOfKind = (kind: string): string => (kind === 'encyclopedia' ? 'topical' : kind);
