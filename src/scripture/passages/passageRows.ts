import { getChapterVerses } from '../bundles/builtInBibles';
import { isCoreBibleCode } from '../bundles/coreBibles';
import {
  collectPassageVerseRows,
  isSharedVerseNote,
  type PassageReference,
  passageContainsVerse,
  type VerseRow,
} from '../references';
import { emptyLayerInfo, type LayerInfo, type LayerOptions, layerPassageRows, mergeLayerInfo } from './bibleTextLayers';
import { getResourceBibleChapter } from './resourceBibleChapter';

export interface PassageRows {
  rows: VerseRow[];
  info: LayerInfo;
}

/** The verses of a passage in a built-in or installed Bible; with `layers`, as the user has edited them. */
export async function readPassageRows(
  code: string,
  reference: PassageReference,
  layers?: LayerOptions,
): Promise<PassageRows> {
  const { book } = reference;
  const readChapter = async (chapter: number) =>
    isCoreBibleCode(code)
      ? getChapterVerses(code, book, chapter)
      : (await getResourceBibleChapter(code, book, chapter))?.verses;
  let info = emptyLayerInfo();
  const rows = await collectPassageVerseRows(reference, async (chapter) => {
    const verses = (await readChapter(chapter)) ?? [];
    const withLayers = async (some: typeof verses) => {
      if (!layers) return some;
      const layered = await layerPassageRows(code, book, some, () => chapter, layers);
      info = mergeLayerInfo(info, layered.info);
      return layered.rows;
    };
    const isWanted = (verse: number) => passageContainsVerse(reference, chapter, verse);
    const shown = await withLayers(verses.filter(({ verse }) => isWanted(verse)));
    // "As the verse before" says nothing where that verse isn't shown.
    return Promise.all(
      shown.map(async (row) => {
        if (!isSharedVerseNote(row.text) || isWanted(row.verse - 1)) return row;
        const source = verses.findLast(({ verse, text }) => verse < row.verse && !isSharedVerseNote(text));
        const [shared = row] = source ? await withLayers([source]) : [];
        return { ...shared, verse: row.verse };
      }),
    );
  });
  return { rows, info };
}
