import { stripTagsExceptBold } from '../../ai';
import { searchForm } from '../../platform';
import type { LibraryItem } from '../records/libraryItems';
import { searchableTextsOf } from '../records/recordSearch';

const MOST_RELATED = 5;

/** The items that share the most words of a record's title: in their own title, or else in their text. */
export function relatedRecords(record: LibraryItem, items: readonly LibraryItem[]): LibraryItem[] {
  const words = searchForm(stripTagsExceptBold(record.query)).match(/[\wㄱ-ㅣ가-힣]{2,}/g) ?? [];
  const scoreOf = (item: LibraryItem) => {
    const { title, text } = searchableTextsOf(item);
    return words.reduce((score, word) => score + (title.includes(word) ? 10 : 0) + (text.includes(word) ? 2 : 0), 0);
  };
  return (words.length ? items : [])
    .map((item) => ({ item, score: item.id === record.id ? 0 : scoreOf(item) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, MOST_RELATED)
    .map(({ item }) => item);
}
