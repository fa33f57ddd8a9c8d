// What a pericope study has to have. No model is asked.

import { proseOf } from '../../../ai';
import { fieldsOf, listOf, pickLocaleText } from '../../../platform';
import { parseReferenceText, passageContainsVerse, type SermonReference } from '../../../scripture/references';
import { normalizePericopeProject, type PericopeProject } from '../../outline/methodProjects';
import type { MethodRequest } from './methodSteps';
import { weaknessesOf } from './pericope';

type Pair = readonly [korean: string, english: string];

/** Each genre with the words by which a study may name it. */
const GENRES = {
  narrative: { name: ['서사', 'Narrative'], words: /서사|이야기|내러티브|역사|narrative|story|histor/i },
  law: { name: ['율법', 'Law'], words: /율법|언약|law|legal|torah|covenant/i },
  poetry: { name: ['시가', 'Poetry'], words: /시가|시편|찬양|탄원|시\b|poe|psalm|hymn|lament/i },
  wisdom: { name: ['지혜', 'Wisdom'], words: /지혜|잠언|wisdom|proverb/i },
  prophecy: { name: ['예언', 'Prophecy'], words: /예언|선지|신탁|prophe|oracle/i },
  parable: { name: ['비유', 'Parable'], words: /비유|parable/i },
  gospel: { name: ['복음서 담화', 'Gospel discourse'], words: /복음|담화|대화|설교|gospel|discourse|dialogue|sermon/i },
  epistle: { name: ['서신', 'Epistle'], words: /서신|편지|논증|권면|epist|letter|exhort/i },
  apocalyptic: { name: ['묵시', 'Apocalyptic'], words: /묵시|환상|apocaly|vision/i },
} as const satisfies Record<string, { name: Pair; words: RegExp }>;

interface TestPericope {
  id: string;
  pericope: Pair;
  genre: keyof typeof GENRES;
  notes: Pair;
}

const CATALOGUE: readonly TestPericope[] = [
  {
    id: 'gen-22',
    pericope: ['창세기 22:1-19', 'Genesis 22:1-19'],
    genre: 'narrative',
    notes: ['시험으로 시작해 약속으로 끝나는 한 장면', 'One scene, from the test to the promise'],
  },
  {
    id: 'exo-20',
    pericope: ['출애굽기 20:1-17', 'Exodus 20:1-17'],
    genre: 'law',
    notes: ['구원의 선언이 계명보다 앞선다', 'Redemption is declared before the commands'],
  },
  {
    id: 'rut-2',
    pericope: ['룻기 2:1-23', 'Ruth 2:1-23'],
    genre: 'narrative',
    notes: ['우연처럼 보이는 섭리', 'Providence that looks like chance'],
  },
  {
    id: 'psa-13',
    pericope: ['시편 13:1-6', 'Psalms 13:1-6'],
    genre: 'poetry',
    notes: ['탄원에서 신뢰로 옮겨 간다', 'From lament to trust'],
  },
  {
    id: 'psa-23',
    pericope: ['시편 23:1-6', 'Psalms 23:1-6'],
    genre: 'poetry',
    notes: ['목자에서 주인으로 그림이 바뀐다', 'The picture turns from shepherd to host'],
  },
  {
    id: 'pro-3',
    pericope: ['잠언 3:1-12', 'Proverbs 3:1-12'],
    genre: 'wisdom',
    notes: ['권면과 이유가 짝을 이룬다', 'Each counsel has its reason'],
  },
  {
    id: 'isa-40',
    pericope: ['이사야 40:1-11', 'Isaiah 40:1-11'],
    genre: 'prophecy',
    notes: ['여러 목소리가 위로를 전한다', 'Several voices bring the comfort'],
  },
  {
    id: 'luk-15',
    pericope: ['누가복음 15:11-32', 'Luke 15:11-32'],
    genre: 'parable',
    notes: ['맏아들까지 읽어야 끝난다', 'It only ends with the elder son'],
  },
  {
    id: 'jhn-3',
    pericope: ['요한복음 3:1-21', 'John 3:1-21'],
    genre: 'gospel',
    notes: ['대화가 독백으로 이어진다', 'A dialogue becomes a monologue'],
  },
  {
    id: 'rom-8',
    pericope: ['로마서 8:31-39', 'Romans 8:31-39'],
    genre: 'epistle',
    notes: ['물음을 쌓아 확신에 이른다', 'Question upon question leads to assurance'],
  },
  {
    id: 'eph-2',
    pericope: ['에베소서 2:1-10', 'Ephesians 2:1-10'],
    genre: 'epistle',
    notes: ['"그러나 하나님"에서 방향이 바뀐다', 'It turns at "but God"'],
  },
  {
    id: 'rev-21',
    pericope: ['요한계시록 21:1-8', 'Revelation 21:1-8'],
    genre: 'apocalyptic',
    notes: ['본 것과 들은 것이 번갈아 나온다', 'What is seen and what is heard take turns'],
  },
];

const inLocale = ([korean, english]: Pair) => pickLocaleText(korean, english);

const shown = ({ id, pericope, genre, notes }: TestPericope) => ({
  id,
  pericope: inLocale(pericope),
  expectedGenre: inLocale(GENRES[genre].name),
  notes: inLocale(notes),
});

export const getPellisandTestPericopes = async () => ({ data: { items: CATALOGUE.map(shown) } });

const endOf = ({ chapter, endChapter = chapter, startVerse, endVerse = startVerse }: SermonReference) => ({
  chapter: endChapter,
  verse: endVerse,
});

/** "16-18절", "3:16" and "요 3:16" within the passage; false also for what names no verses. */
function liesInside(range: string, passage: SermonReference): boolean {
  const { book, chapter, startVerse, endVerse = startVerse } = passage;
  if (!startVerse || !endVerse) return false;
  const verses = range.replace(/^\s*(?:vv?\.|verses?)\s*/i, '').replace(/[–—~]/g, '-');
  const named =
    parseReferenceText(verses) ??
    parseReferenceText(verses.includes(':') ? `${book} ${verses}` : `${book} ${chapter}:${verses}`);
  if (!named?.startVerse || named.book !== book) return false;
  const whole = { ...passage, startVerse, endVerse };
  const end = endOf(named);
  return (
    passageContainsVerse(whole, named.chapter, named.startVerse) &&
    passageContainsVerse(whole, end.chapter, end.verse ?? named.startVerse)
  );
}

const pointsOf = ({ sermonMoves, selectedPoints, pointCandidates }: PericopeProject) =>
  [sermonMoves, selectedPoints, pointCandidates?.slice(0, 3)].find((list) => list?.length) ?? [];

export async function validatePellisandAnalysis(request: MethodRequest) {
  const project = normalizePericopeProject(request.project);
  const passage = parseReferenceText(proseOf(project.pericope));
  const matched = CATALOGUE.find(
    ({ pericope }) => passage && JSON.stringify(parseReferenceText(pericope[0])) === JSON.stringify(passage),
  );
  const points = pointsOf(project);
  const outside = points.filter((point) => !passage || !liesInside(proseOf(point.textRange), passage));
  const findings = weaknessesOf(project.selectedPericopalTheology ?? project.pericopalTheologyCandidates?.[0]);
  const genre = proseOf(project.genre?.name) || proseOf(fieldsOf(project.bookContext).genre);

  const check = (id: string, pass: boolean, label: Pair, detail = '') => ({ id, pass, label: inLocale(label), detail });
  const checks = [
    check(
      'boundary',
      Boolean(project.pericopeBoundary),
      ['단락의 경계를 밝혔습니다', 'The boundary of the passage is given'],
      proseOf(project.pericopeBoundary?.recommendedRange),
    ),
    check('textAction', listOf(project.textSays).length > 0 && listOf(project.textDoes).length > 0, [
      '본문이 말하는 것과 하는 것이 있습니다',
      'It names what the text says and does',
    ]),
    check(
      'theology',
      findings.length === 0,
      ['본문 신학이 기준을 충족합니다', 'The theology meets the criteria'],
      findings.join(' '),
    ),
    check(
      'pointCount',
      points.length >= 2 && points.length <= 5,
      ['대지가 2개에서 5개입니다', 'There are two to five points'],
      String(points.length),
    ),
    check(
      'pointRange',
      points.length > 0 && outside.length === 0,
      ['모든 대지가 본문 안에 있습니다', 'Every point lies inside the passage'],
      outside.map(({ heading, textRange }) => `${proseOf(heading)} (${proseOf(textRange) || '—'})`).join(', '),
    ),
    ...(matched
      ? [
          check(
            'genre',
            GENRES[matched.genre].words.test(genre),
            ['장르가 기대한 것과 같습니다', 'The genre is the expected one'],
            genre,
          ),
        ]
      : []),
  ];
  const passCount = checks.filter(({ pass }) => pass).length;
  const overallPass = passCount === checks.length;
  const result = {
    overallPass,
    summary: overallPass
      ? pickLocaleText('연구가 모든 점검을 통과했습니다.', 'The research passes every check.')
      : pickLocaleText('연구에서 더 살펴볼 것이 있습니다.', 'The research needs another look.'),
    passCount,
    totalCount: checks.length,
    matchedTestCase: matched && shown(matched),
    checks,
  };
  return { data: { result } };
}
