import { getChapterVerses } from '../bundles/builtInBibles';
import { isCoreBibleCode } from '../bundles/coreBibles';
import { collectPassageVerseRows, type PassageReference, passageContainsVerse, type VerseRow } from '../references';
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
    if (!layers) return verses;
    const wanted = verses.filter(({ verse }) => passageContainsVerse(reference, chapter, verse));
    const layered = await layerPassageRows(code, book, wanted, () => chapter, layers);
    info = mergeLayerInfo(info, layered.info);
    return layered.rows;
  });
  return { rows, info };
}
