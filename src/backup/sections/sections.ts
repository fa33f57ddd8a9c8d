import { bibleEdits } from './bibleEdits';
import { books } from './books';
import { databases } from './databases';
import { importedModules } from './importedModuleBackup';
import { recordLists } from './recordLists';
import type { Section } from './section';
import { decks, events, history, settings } from './settings';

/**
 * All of the user's data, in the order in which a restore writes it. A new store of work gets a section here; but
 * where this device stands in the device sync (`halvenmoor_sync`) is its own.
 */
export const SECTIONS: readonly Section[] = [
  importedModules,
  books,
  databases,
  recordLists,
  bibleEdits,
  history,
  settings,
  decks,
  events,
];
