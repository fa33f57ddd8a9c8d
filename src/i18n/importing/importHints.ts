import { textTable } from '../textTable';

/** What a look into a file can find. */
export const importHintTexts = textTable({
  json_bible_books: ['JSON 성경 books/chapters 구조', 'JSON books/chapters structure'],
  json_dictionary_entries: ['JSON 사전 entries 구조', 'JSON dictionary entries'],
  json_flat_verse_keys: ['JSON flat 구절 키 (창1:1)', 'JSON flat verse keys (Gen1:1)'],
  json_topical_topics: ['JSON 주제별(topical) 구조', 'JSON topical topics'],
  usfm_markers: ['USFM \\id \\c \\v 표식', 'USFM \\id \\c \\v markers'],
  osis_xml: ['OSIS XML', 'OSIS XML'],
  zefania_xml: ['Zefania XMLBIBLE', 'Zefania XMLBIBLE'],
  sql_insert_dump: ['SQL INSERT 덤프', 'SQL INSERT dump'],
  txt_bible_verses: ['TXT 성경 구절 줄', 'TXT Bible verse lines'],
  txt_verse_only_lines: ['TXT 절번호+본문 (1 본문…)', 'TXT verse-number + text lines'],
  txt_dictionary_entries: ['TXT 사전 항목(용어: 설명)', 'TXT dictionary (term: definition)'],
  sqlite_binary: ['SQLite 바이너리 DB', 'SQLite binary database'],
  bethlehem_bible_db: ['베들레헴 Win 역본 DB (.bdb/.cdb/.sdb)', 'Bethlehem Win Bible DB (.bdb/.cdb/.sdb)'],
  mysword_module: ['MySword 모듈', 'MySword module'],
  esword_module: ['e-Sword 모듈', 'e-Sword module'],
  esword_bible: ['e-Sword 성경 모듈', 'e-Sword Bible module'],
  esword_commentary: ['e-Sword 주석 모듈', 'e-Sword commentary module'],
  esword_dictionary: ['e-Sword 사전 모듈', 'e-Sword dictionary module'],
  sqlite_dictionary_schema: ['SQLite 사전/주석 테이블', 'SQLite dictionary/commentary tables'],
});
