import { getTermMatcher } from '../terms';

/** Tags with the words that stand for them; the tag itself is always the first. */
type TagTable = ReadonlyMap<string, readonly string[]>;

const aliasTable = (rows: Record<string, string>): TagTable =>
  new Map(Object.entries(rows).map(([tag, aliases]) => [tag, [tag, ...aliases.split(', ')]]));

const NATURAL_SEARCH_PERSONS = aliasTable({
  아담: 'adam, 첫사람, 첫 사람',
  하와: '이브, eve',
  가인: 'cain',
  아벨: 'abel',
  노아: 'noah',
  아브라함: '아브람, abraham, abram',
  이삭: 'isaac',
  야곱: '이스라엘, jacob',
  요셉: 'joseph',
  모세: 'moses',
  여호수아: 'joshua',
  다윗: 'david',
  솔로몬: 'solomon',
  엘리야: 'elijah',
  다니엘: 'daniel',
  예수: '그리스도, jesus, christ',
  바울: '사울, paul',
  베드로: 'peter',
  요한: 'john',
});
const NATURAL_SEARCH_PLACES = aliasTable({
  에덴: 'eden',
  광야: 'wilderness',
  예루살렘: 'jerusalem',
  갈릴리: 'galilee',
  애굽: '이집트, egypt',
  가나안: 'canaan',
  로마: 'rome',
  베들레헴: 'bethlehem',
  바벨론: '바빌론, babylon',
  홍해: 'red sea',
});
const NATURAL_SEARCH_EVENTS = aliasTable({
  출애굽: 'exodus',
  광야생활: '광야 생활',
  십자가: '대속, cross, atonement',
  부활: 'resurrection',
  창조: 'creation',
  타락: 'fall',
  홍수: '노아의 홍수, flood',
  선교여행: '선교 여행, missionary journey',
});
const NATURAL_SEARCH_TOPICS = aliasTable({
  언약: 'covenant',
  믿음: '신앙, faith',
  구원: '구속, salvation, redemption',
  순종: 'obedience',
  불평: '원망',
  인도: '인도하다, lead, guidance',
  성막: 'tabernacle',
  고난: '환난, suffering',
  하나님나라: '하나님 나라, 천국, kingdom of god',
  죄: 'sin',
  회개: 'repentance',
  십계명: 'ten commandments',
});
const NATURAL_SEARCH_DOCTRINES = aliasTable({
  대속: '속죄, atonement',
  칭의: '의롭다, justification',
  성화: '거룩, sanctification',
  삼위일체: 'trinity',
  계시: 'revelation',
  섭리: 'providence',
  종말론: '종말, 재림, eschatology',
});

/** The books in which a tag is at home. */
export const NATURAL_SEARCH_BOOK_HINTS: ReadonlyMap<string, readonly string[]> = new Map([
  ['모세', ['출애굽기', '민수기', '신명기']],
  ['출애굽', ['출애굽기']],
  ['광야', ['출애굽기', '민수기', '신명기']],
  ...'아담 하와 노아 홍수 타락 에덴 아브라함 이삭 야곱 요셉 창조'
    .split(' ')
    .map((tag): [string, string[]] => [tag, ['창세기']]),
  ['다윗', ['사무엘상', '사무엘하', '시편']],
  ['솔로몬', ['열왕기상', '잠언']],
  ['십자가', ['마태복음', '마가복음', '누가복음', '요한복음']],
  ['바울', ['사도행전']],
  ['선교여행', ['사도행전']],
]);

export interface SearchTags {
  personTags: string[];
  placeTags: string[];
  eventTags: string[];
  topicTags: string[];
  theologyTags: string[];
}

/** The tags of a table that a text speaks of, in the order of the table. */
const matchTagTable = (normalizedText: string, table: TagTable): string[] =>
  [...table]
    .filter(([, aliases]) => aliases.some((alias) => getTermMatcher(alias).test(normalizedText)))
    .map(([tag]) => tag);

export const findSearchTags = (normalizedText: string): SearchTags => ({
  personTags: matchTagTable(normalizedText, NATURAL_SEARCH_PERSONS),
  placeTags: matchTagTable(normalizedText, NATURAL_SEARCH_PLACES),
  eventTags: matchTagTable(normalizedText, NATURAL_SEARCH_EVENTS),
  topicTags: matchTagTable(normalizedText, NATURAL_SEARCH_TOPICS),
  theologyTags: matchTagTable(normalizedText, NATURAL_SEARCH_DOCTRINES),
});

const TABLES = [
  NATURAL_SEARCH_PERSONS,
  NATURAL_SEARCH_PLACES,
  NATURAL_SEARCH_EVENTS,
  NATURAL_SEARCH_TOPICS,
  NATURAL_SEARCH_DOCTRINES,
];

/** What else a person or place is called: Moses for 모세. Empty for anything else. */
export const otherNamesOf = (name: string): readonly string[] =>
  (NATURAL_SEARCH_PERSONS.get(name) ?? NATURAL_SEARCH_PLACES.get(name) ?? []).slice(1);

/** A word that stands in two tables means what the first of them says. */
export const tagAliases = (tag: string): readonly string[] => TABLES.find((table) => table.has(tag))?.get(tag) ?? [tag];
