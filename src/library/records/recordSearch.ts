import { normalizeAiText } from '../../ai';
import { isPlainObject, removeHtmlTags, searchForm, yieldToPage } from '../../platform';
import type { LibraryItem } from './libraryItems';
import { parseContentJson } from './storedRecords';

/** Fields that say how a record is kept, not what it says. */
const NO_TEXT =
  /^(?:id|role|visual_?(?:engine|images?_?history)|visual_image|contentSource|responseLocale|textSource|originalLang|mimeType)$/i;
const PICTURE = /^(?:data:|blob:|record-picture:|local-dictionary-image:|\/?media\/|[A-Za-z0-9+/]{100})/;

function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return PICTURE.test(value) ? [] : [value];
  if (Array.isArray(value)) return value.flatMap(textsIn);
  return isPlainObject(value)
    ? Object.entries(value).flatMap(([name, part]) => (NO_TEXT.test(name) ? [] : textsIn(part)))
    : [];
}

/** A reload keeps the items that haven't changed, and so what is known of them. */
const known = new WeakMap<LibraryItem, { title: string; text: string }>();

/** What the user can read in a record: no keys, no tags, no pictures. */
export function searchableTextsOf(item: LibraryItem) {
  let texts = known.get(item);
  if (!texts) {
    const text = removeHtmlTags(normalizeAiText(textsIn(parseContentJson(item.content)).join('\n'))).replaceAll(
      '**',
      '',
    );
    texts = { title: searchForm(item.query), text: searchForm(text) };
    known.set(item, texts);
  }
  return texts;
}

const ITEMS_AT_ONCE = 50;

/** Reads ahead, so that the first typed letter needn't. */
export async function prepareSearch(items: readonly LibraryItem[]): Promise<void> {
  for (const [at, item] of items.filter((each) => !known.has(each)).entries()) {
    if (at % ITEMS_AT_ONCE === 0) await yieldToPage();
    searchableTextsOf(item);
  }
}

let last: { items: readonly LibraryItem[]; wanted: string; found: readonly LibraryItem[] } | undefined;

export function searchItems(items: readonly LibraryItem[], typed: string): readonly LibraryItem[] {
  if (!typed.trim()) return items;
  const wanted = searchForm(typed);
  // One more letter leaves some of what was found before it.
  const within = last?.items === items && wanted.includes(last.wanted) ? last.found : items;
  const found = within.filter((item) => {
    const { title, text } = searchableTextsOf(item);
    return title.includes(wanted) || text.includes(wanted);
  });
  last = { items, wanted, found };
  return found;
}
