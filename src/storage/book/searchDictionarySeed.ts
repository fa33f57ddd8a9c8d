/*
 * Builds one SQL upsert from a fixed table of Bible books, people, places and topics and hands it
 * to `sqliteExecMigration`. Each tuple becomes a row of SQL literals, its comma-separated lists
 * turned into JSON arrays on the way. One column list serves the insert, the update and the
 * comparison, so the order of the tuples, of the built values and of that list must stay in step.
 */
import { sqliteExecMigration } from './appMeta';

/** Names that the library's search knows in other words: id, type, name, other names, related words, passages, weight. */
const SEARCH_DICTIONARY_SEED = [
  ['book-gen', 'bible_book', '창세기', '창, Genesis, Gen', '창조, 아담, 노아, 아브라함', '창 1:1', 10],
  ['book-exo', 'bible_book', '출애굽기', '출, Exodus, Exod', '모세, 광야, 홍해, 유월절', '출 1:1', 10],
  ['book-mat', 'bible_book', '마태복음', '마, Matthew, Matt', '예수, 산상수훈', '마 1:1', 10],
  ['book-jhn', 'bible_book', '요한복음', '요, John, Jn', '예수, 영생, 믿음', '요 3:16', 10],
  ['book-rom', 'bible_book', '로마서', '롬, Romans, Rom', '바울, 칭의, 믿음', '롬 8:28', 10],
  ['person-moses', 'person', '모세', 'Moses', '출애굽, 광야, 율법, 시내산', '출 3:1', 9],
  ['person-abraham', 'person', '아브라함', '아브람, Abraham, Abram', '언약, 이삭, 가나안', '창 12:1', 9],
  ['person-david', 'person', '다윗', 'David', '왕, 베들레헴, 골리앗', '삼상 16:1', 9],
  ['person-jesus', 'person', '예수', '예수님, 그리스도, Jesus, Christ', '십자가, 부활, 구원', '마 1:1', 10],
  ['person-paul', 'person', '바울', '사울, Paul', '선교여행, 서신서, 로마', '행 9:1', 9],
  ['person-peter', 'person', '베드로', 'Peter, 시몬', '사도, 교회', '마 16:18', 8],
  ['person-john', 'person', '요한', 'John', '사도, 계시록, 요한복음', '요 1:1', 8],
  ['place-wilderness', 'place', '광야', 'wilderness, desert', '모세, 출애굽, 만나', '출 16:1', 8],
  ['place-jerusalem', 'place', '예루살렘', 'Jerusalem', '성전, 십자가, 다윗', '시 122:1', 8],
  ['place-egypt', 'place', '애굽', '이집트, Egypt', '출애굽, 모세, 바로', '출 1:1', 8],
  ['place-eden', 'place', '에덴', '에덴동산, Eden', '창조, 아담, 타락', '창 2:8', 7],
  ['place-canaan', 'place', '가나안', 'Canaan', '아브라함, 여호수아', '창 12:5', 7],
  ['place-bethlehem', 'place', '베들레헴', 'Bethlehem', '다윗, 예수', '미 5:2', 7],
  ['place-galilee', 'place', '갈릴리', 'Galilee', '예수, 제자', '마 4:12', 7],
  ['place-rome', 'place', '로마', 'Rome', '바울, 교회', '롬 1:7', 7],
  ['topic-covenant', 'topic', '언약', 'covenant', '아브라함, 모세, 새언약', '창 15:18', 9],
  [
    'topic-exodus-event',
    'event',
    '출애굽',
    '출애굽 사건, 애굽 탈출, 이집트 탈출, Exodus',
    '모세, 광야, 홍해, 유월절',
    '출 12:1',
    9,
  ],
  ['topic-creation', 'topic', '창조', 'creation', '창세기, 하나님, 6일', '창 1:1', 9],
  ['topic-tabernacle', 'topic', '성막', 'tabernacle', '레위기, 제사, 성소', '출 25:8', 8],
  ['topic-salvation', 'topic', '구원', '구속, salvation, redemption', '십자가, 믿음, 예수', '요 3:16', 9],
  ['topic-cross', 'topic', '십자가', 'cross, 대속', '예수, 속죄, 부활', '마 27:32', 9],
  ['topic-resurrection', 'topic', '부활', 'resurrection', '예수, 부활절', '마 28:1', 8],
  ['topic-mission', 'event', '선교여행', '선교 여행, missionary journey', '바울, 사도행전', '행 13:1', 8],
  ['theology-atonement', 'theology', '대속', '속죄, atonement', '십자가, 예수, 구원', '롬 3:25', 9],
  ['theology-justification', 'theology', '칭의', 'justification', '믿음, 바울, 로마서', '롬 3:28', 8],
  ['theology-sanctification', 'theology', '성화', 'sanctification', '거룩, 성령', '롬 6:19', 8],
  ['theology-kingdom', 'theology', '하나님 나라', '하나님나라, 천국, kingdom of God', '예수, 복음', '마 4:17', 8],
  ['theology-covenant-theology', 'theology', '언약신학', 'covenant theology', '언약, 구속사', '', 7],
  ['theology-redemptive-history', 'theology', '구속사', 'redemptive history', '언약, 메시아', '', 7],
] as const;

// The desktop host runs scripts only, which take no values; these texts are our own.
const quoted = (text: string) => `'${text.replaceAll("'", "''")}'`;
/**
 * The separator is a comma and a space: '창, Genesis, Gen' becomes ["창","Genesis","Gen"], while
 * '창,Genesis' would stay one name. Empty text has a branch of its own because split would give a
 * list with one empty name instead of an empty list. Quoting comes last, so that apostrophes
 * inside the JSON are doubled too.
 */
const jsonList = (texts: string) => quoted(JSON.stringify(texts ? texts.split(', ') : []));

/**
 * The id is left out because it is what rows are matched by and is never updated. The order here
 * must be that of the values after the id in seedSearchDictionary.
 */
const COLUMNS = 'type, canonical_name, aliases_json, related_terms_json, bible_refs_json, weight';

/**
 * Puts the prefix before each column name: 'type, canonical_name' becomes 'excluded.type,
 * excluded.canonical_name'. In SQLite, `excluded` is the row that the insert tried to write.
 */
const excluded = COLUMNS.replace(/\w+/g, 'excluded.$&');

/** Gives the built-in rows their values again; gives their number. Rows of others stay. */
export async function seedSearchDictionary(): Promise<number> {
  // A bare join sets commas between the literals, and the weight goes in as a number without
  // quotes. The first row starts 'book-gen','bible_book','창세기','["창","Genesis","Gen"]' and ends
  // with 10.
  const values = SEARCH_DICTIONARY_SEED.map(([id, type, name, aliases, related, passages, weight]) =>
    [quoted(id), quoted(type), quoted(name), jsonList(aliases), jsonList(related), jsonList(passages), weight].join(),
  );
  // Rows that are as they should be are not written, so that most starts change nothing.
  await sqliteExecMigration(
    `INSERT INTO search_dictionary (id, ${COLUMNS}) VALUES ${values.map((row) => `(${row})`).join()}
     ON CONFLICT(id) DO UPDATE SET (${COLUMNS}) = (${excluded}) WHERE (${COLUMNS}) IS NOT (${excluded});`,
  );
  // The size of the built-in table, not the number of rows written: it is the same when nothing
  // had to change.
  return values.length;
}
