/**
 * The texts that screens look up by path (`research.history_title`), in nine languages.
 *
 * English is the whole set of keys, side by side with Korean in `koEn`. Every other language has a folder with files of
 * the same names: one for each namespace, and `short.ts` for those of fewer than twenty texts.
 *
 * To add a language: translate each namespace as `export const library = { … } satisfies Namespace<'library'>`, name
 * each file in `index.ts` as `ja` does, and the folder in `platform/language/catalogI18n.ts`. Then a missing or unknown
 * key fails the check, and a lost placeholder `catalogs.test.ts`. What a language may lack, `catalog.ts` says.
 */
import { textTable } from '../textTable';
import { onScreen, type phrasesOnScreen } from './onScreen';

export type { Catalog } from './catalog';
export { phrasesOnScreen } from './onScreen';

/** Korean and English, as far as screens read them now. */
export const catalogTexts = textTable(onScreen);

type PathIn<Tree> = {
  [Key in keyof Tree & string]: Tree[Key] extends readonly unknown[] ? Key : `${Key}.${PathIn<Tree[Key]>}`;
}[keyof Tree & string];

/** The paths that screens may look up. */
export type CatalogKey = PathIn<typeof onScreen> | `ux.${keyof typeof phrasesOnScreen}`;
