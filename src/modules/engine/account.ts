import { CodedError, pickLocaleText } from '../../platform';

/**
 * Why a part of a file doesn't come into the module as it stands.
 * joined: one more text for a verse, which stands after the first. severalVerses: one text for several verses, which stands under the first. maybeHeadings, maybeEntries: it stands in the verse or entry before. noPlace: a line or row that names no verse and goes on with none. introductions: front matter too. margins: the running headers and footers of a manuscript, and comments what somebody remarked on it. noEntry: text that belongs to no entry. otherTable: such as a second translation. damaged: it comes in, but letters of it were lost before.
 */
export const LEFT_OUT_REASONS = [
  'joined',
  'severalVerses',
  'noPlace',
  'unknownBook',
  'noText',
  'headings',
  'maybeHeadings',
  'maybeEntries',
  'notes',
  'introductions',
  'margins',
  'comments',
  'pictures',
  'pages',
  'noEntry',
  'otherTable',
  'unreadFile',
  'damaged',
] as const;
export type LeftOutReason = (typeof LEFT_OUT_REASONS)[number];

export interface LeftOut {
  reason: LeftOutReason;
  count: number;
  /** The first few, as the file writes them. */
  examples: string[];
}

const MOST_EXAMPLES = 5;
/** Places that the user should look at are all listed. */
const MOST_PLACES = 1000;
const mostExamples = (reason: LeftOutReason) => (/^maybe/.test(reason) ? MOST_PLACES : MOST_EXAMPLES);
const LONGEST_EXAMPLE = 80;

const exampleOf = (text: string) => {
  const line = text.replace(/\s+/g, ' ').trim();
  return line.length > LONGEST_EXAMPLE ? `${line.slice(0, LONGEST_EXAMPLE - 1)}…` : line;
};

/** Keeps the account of a reading: each part of a file that stays out is told to it, and every screen shows the list. */
export class Account {
  private readonly byReason = new Map<LeftOutReason, LeftOut>();

  leaveOut(reason: LeftOutReason, example = '', count = 1): void {
    this.add([{ reason, count, examples: [exampleOf(example)] }]);
  }

  add(others: readonly LeftOut[] = []): void {
    for (const { reason, count, examples } of others) {
      if (count < 1) continue;
      const known = this.byReason.get(reason);
      this.byReason.set(reason, {
        reason,
        count: count + (known?.count ?? 0),
        examples: [...new Set([...(known?.examples ?? []), ...examples])]
          .filter(Boolean)
          .slice(0, mostExamples(reason)),
      });
    }
  }

  countOf(...reasons: readonly LeftOutReason[]): number {
    return reasons.reduce((sum, reason) => sum + (this.byReason.get(reason)?.count ?? 0), 0);
  }

  get leftOut(): LeftOut[] {
    return [...this.byReason.values()].sort((a, b) => b.count - a.count);
  }
}

/** A few verses may come in pieces, all of them in a very short file. */
const LEAST_SECOND_TEXTS = 20;

export const severalTranslations = (): CodedError =>
  new CodedError(
    'SEVERAL_TRANSLATIONS',
    pickLocaleText(
      '한 절에 서로 다른 본문이 여러 개 있습니다. 번역본마다 파일을 따로 저장해 하나씩 가져와 주세요.',
      'The verses have several texts each. Save each translation as a file of its own and import them one by one.',
    ),
  );

/** Where most verses have a second text, the file holds several translations, and joined they would be nobody's. */
export function assertOneTranslation(account: Account, verseCount: number): void {
  const joined = account.countOf('joined');
  if (joined >= LEAST_SECOND_TEXTS && joined * 2 > verseCount) throw severalTranslations();
}

/**
 * Whether a file really has the form in which it was read. Any text holds a few lines that look like verses or entries;
 * only where most of it reads so is it one.
 */
export const isMostlyRead = (read: number, unread: number): boolean => read > 0 && read >= unread;
