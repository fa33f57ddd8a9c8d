// A verse is corrected in the Bible itself; the slide follows only where its line still reads as the Bible did.
import { createLocalBibleLoader, plainReference, type SlideContent, type SlideSpec } from '../../deck';
import type { AppLocale } from '../../platform';
import { DEFAULT_WRITING_VERSION, readVerseToEdit, UNEDITABLE_BUNDLED_VERSION_CODES } from '../../reader';
import { ownBibles } from '../../scripture';
import { type PassageReference, readPassages } from '../../scripture/references';
import { withItem } from '../edit/textSlots';

/**
 * A numbered line of slide text with its place: the item in the content, and the line within that
 * item's text.
 */
export interface VerseLine {
  itemIndex: number;
  lineIndex: number;
  /** "16" or "3:16" */
  key: string;
  line: string;
}

/**
 * A line counts when it starts with a number followed by more text. Passing through Number drops
 * leading zeros, so "03:16 For" gives "3:16", while a bare "16" gives undefined.
 */
export const parseVerseLineKey = (line: string): string | undefined =>
  /^((?:\d+:)?\d+)\s+\S/.exec(line.trim())?.[1]?.split(':').map(Number).join(':');

/**
 * The index counts lines without a verse number too, so that replaceSlideVerseLine finds the same
 * line after its own split.
 */
export const verseLinesOfText = (text: string, itemIndex: number): VerseLine[] =>
  text.split('\n').flatMap((line, lineIndex) => {
    const key = parseVerseLineKey(line);
    return key ? { itemIndex, lineIndex, key, line: line.trim() } : [];
  });

export function collectSlideVerseGroups({ intent, content }: SlideSpec): { ref: string; lines: VerseLine[] }[] {
  const items = content.items.map(({ label, text, value }, at) => ({
    ref: label.trim(),
    isCard: value === 'verse',
    lines: verseLinesOfText(text, at),
  }));
  // Cards carry their own reference in their label, so their lines are left out of the slide's
  // shared reading and aren't listed twice.
  const reading = { ref: plainReference(content), lines: items.flatMap(({ isCard, lines }) => (isCard ? [] : lines)) };
  return [...(intent === 'verse' ? [reading] : []), ...items.filter(({ isCard }) => isCard)].filter(
    ({ ref, lines }) => ref && lines.length,
  );
}

/**
 * The old line is what the slide must still show for the new one to take its place.
 */
export interface Replacement {
  line: VerseLine;
  oldLine: string;
  newLine: string;
}

/** What of a correction belongs to this line, when a long verse goes on on the next slide. Null when it belongs there. */
export function correctionOfLine({ line, oldLine, newLine }: Replacement): Replacement | null {
  // Suppose the slide shows "16 For God so" and the verse was "16 For God so loved": the rest is "
  // loved". A new "16 For God truly loved" ends the same way, so this line becomes "16 For God
  // truly". With a different ending the result is null. When the line isn't such a beginning, the
  // rest is empty and both wordings stay whole.
  const rest = oldLine.startsWith(`${line.line} `) ? oldLine.slice(line.line.length) : '';
  const withoutRest = (verse: string) => verse.slice(0, verse.length - rest.length);
  return newLine.endsWith(rest) ? { line, oldLine: withoutRest(oldLine), newLine: withoutRest(newLine) } : null;
}

export function replaceSlideVerseLine(
  content: SlideContent,
  { line: { itemIndex, lineIndex }, oldLine, newLine }: Replacement,
) {
  const lines = content.items[itemIndex]?.text.split('\n') ?? [];
  const shown = lines[lineIndex]?.trim();
  if (shown === undefined || !newLine.trim()) return { content, status: 'missing' } as const;
  // A line that no longer reads like the old wording was edited on the slide, and that edit is
  // kept.
  if (shown !== oldLine.trim()) return { content, status: 'skipped-edited' } as const;
  // An already correct line returns the same content object, which VerseListDialog compares by
  // identity.
  const changed =
    shown === newLine.trim()
      ? content
      : withItem(content, itemIndex, { text: lines.with(lineIndex, newLine.trim()).join('\n') });
  return { content: changed, status: 'replaced' } as const;
}

/** Of the passages that a slide names, the one with this verse: "시편 23편", "요 3:16; 롬 5:8". */
export function passageOfVerse(ref: string, key: string): PassageReference | undefined {
  // Reversing puts the verse first whether or not there is a chapter: "3:16" gives 16 and 3, "16"
  // gives 16 and no chapter, which then fits any passage.
  const [verse = 0, chapter] = key.split(':').map(Number).reverse();
  const { passages } = readPassages(ref);
  // A passage over several chapters is matched by chapter alone; its verse numbers aren't checked.
  const holds = ({ chapter: first, startVerse, endVerse, endChapter, verseRanges }: PassageReference) =>
    (!chapter || (chapter >= first && chapter <= (endChapter ?? first))) &&
    (endChapter
      ? true
      : (verseRanges ?? [{ startVerse, endVerse }]).some(
          (range) => verse >= range.startVerse && verse <= range.endVerse,
        ));
  // When none holds the verse, the first passage is taken, so the result is undefined only if the
  // reference names none.
  return passages.find(holds) ?? passages[0];
}

export async function loadVerseLine(ref: string, key: string, locale: AppLocale): Promise<string | undefined> {
  // The parse option narrows the loader to the one passage that holds the verse, even when the
  // reference names several.
  const load = createLocalBibleLoader(locale, { parse: () => passageOfVerse(ref, key) ?? null });
  return (await load(ref))?.find((line) => parseVerseLineKey(line) === key)?.trim();
}

/** Slides number verses without their chapter, also those of a passage over several: then its words tell which one it is. */
async function referenceOfLine(
  named: string,
  { key, line }: VerseLine,
  locale: AppLocale,
): Promise<string | undefined> {
  const passage = passageOfVerse(named, key);
  // Only a passage over several chapters with a bare verse number is ambiguous; otherwise the
  // reference is good enough as it stands.
  if (!passage?.endChapter || key.includes(':')) return named;
  const load = createLocalBibleLoader(locale, { parse: () => passage });
  // The colon makes "5" match "3:5" and "4:5" but not "3:15".
  const verses = ((await load(named)) ?? []).filter((verse) => parseVerseLineKey(verse)?.endsWith(`:${key}`));
  const wordsOf = (verse: string) => verse.replace(/^\S+\s+/, '');
  // The slide's line may be just the first part of a long verse, so its words need only begin the
  // verse. If not exactly one candidate is left, the result is undefined and the caller answers
  // 'unreadable'.
  const found = verses.length > 1 ? verses.filter((verse) => wordsOf(verse).startsWith(wordsOf(line))) : verses;
  return found.length === 1 ? `${passage.book} ${parseVerseLineKey(found[0]!)}` : undefined;
}

/** What the edit dialog needs, or the name of the message that says why it can't open. */
export async function readVerseOfLine(named: string, line: VerseLine, locale: AppLocale) {
  const ref = await referenceOfLine(named, line, locale);
  const passage = ref && passageOfVerse(ref, line.key);
  if (!passage) return 'unreadable';
  // A key without a chapter takes the one from the passage that was found.
  const [verse = 0, chapter = passage.chapter] = line.key.split(':').map(Number).reverse();
  // The first of the user's own Bibles is the one edited; without one, the locale's default
  // version is used.
  const [bible] = await ownBibles(locale);
  const versionCode = bible?.code ?? DEFAULT_WRITING_VERSION[locale];
  if ([...UNEDITABLE_BUNDLED_VERSION_CODES].includes(versionCode)) return 'uneditable';
  const place = { versionCode, book: passage.book, chapter, verse };
  const texts = await readVerseToEdit(place);
  if (!texts) return 'notOnDevice';
  // Read before the edit, so that there is an earlier wording to compare with after saving. A
  // failure here doesn't stop the dialog from opening; the later comparison then ends as
  // 'unmatched'.
  const oldLine = await loadVerseLine(ref, line.key, locale).catch(() => undefined);
  return { dialog: { ...texts, place, versionTitle: bible?.title }, ref, line, oldLine };
}
