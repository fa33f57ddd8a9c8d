import { create } from 'zustand';
import { api } from '../../api';
import { sermonTexts } from '../../i18n';
import {
  type AppLocale,
  escapeHtml,
  type Fields,
  getAppLocale,
  inBackground,
  isPhoneShellApp,
  notify,
  pickTexts,
  textOf,
  trimmedTextOf,
} from '../../platform';
import {
  buildPassageBlockHtml,
  insertPassageBlock,
  loadSermonWritingPassage,
  type PassageTextRecord,
  passageFromSearchResult,
} from '../../reader';
import { readSermonWritingBiblePreference } from '../../scripture';
import {
  formatReferenceParts,
  normalizeSermonReference,
  type PassageReference,
  parseSingleReference,
  readPassages,
  readTypedReference,
} from '../../scripture/references';
import { VERSE_LINE_CLASS } from '../../scripture/verseLines';
import { manuscriptTextLength, sermonLanguage } from '../documents';
import { goToText } from '../editor/manuscriptFacts';
import { useChoices } from '../open/choices';
import { passageTextOf } from '../open/displayForm';
import { changeSermon, isBlankSermon, isSermonOpen, openSermonOf, presentSermon } from '../open/openSermon';
import { keepStudiedPassages } from '../open/studies';
import { localizeReference } from '../text';
import { cutOut, knownPassage, type ManuscriptBlock, manuscriptBlocks, markedPassages } from '../text/manuscriptBlocks';
import { analyzeOnceIfUnstudied } from './scriptureAnalysis';
import { bodyText, verseNumberOf } from './verseRefresh';
import { storedVersesOf } from './verseTools';

export const usePassageLoad = create<{
  running: { sermonId: string; passage: PassageReference; controller: AbortController } | null;
}>(() => ({ running: null }));

/** Where the manuscript holds its passage, in a block or under the headings of a draft, and what the user may have written there. */
function passageIn(sermon: Fields): { places: { start: number; end: number }[]; lines: Element[] } {
  const content = textOf(sermon.content);
  const elementsOf = (places: { start: number; end: number }[]) => {
    const html = places.map(({ start, end }) => content.slice(start, end)).join('');
    return [...new DOMParser().parseFromString(`<body>${html}`, 'text/html').body.children];
  };
  const [marked] = markedPassages(content);
  if (marked) {
    const inBox = (part: Element) => (part.matches('div') && part.childElementCount ? [...part.children] : part);
    return { places: [marked], lines: elementsOf([marked]).flatMap(inBox) };
  }
  const blocks = manuscriptBlocks(sermon);
  const isDraft = blocks.some(({ kind, section }) => kind === 'section' && (section === '본문' || section === '제목'));
  const places = isDraft ? blocks.filter(({ section }) => section === '본문') : [];
  const isOurs = ({ kind, text }: ManuscriptBlock) =>
    kind === 'section' || (kind === 'reference' && (readTypedReference(text) !== null || !readPassages(text).unread));
  return { places, lines: elementsOf(places.filter((block) => !isOurs(block))) };
}

/** "성경 본문 요한복음 3:16 (개역한글)", as the app writes it above the verses. Older ones say "KJV (King James Version)". */
const PASSAGE_HEADING = /(?:성경 본문|Biblical foundation|본문) ([^()<>]+) \((?:[^()<>]|\([^()<>]*\))*\)/i;

function wordsAroundHeading(html: string): string[] {
  const [heading = '', reference = ''] = PASSAGE_HEADING.exec(html) ?? [];
  return readTypedReference(reference) ? html.split(heading) : [html];
}

/**
 * The new block with what the user wrote into the old passage: a verse that was changed stays as it is, or stands behind
 * the block with all other words that the app didn't write.
 */
function withOwnWords(newBlock: string, sermon: Fields, lines: readonly Element[]): string {
  const verses = storedVersesOf(sermon).map(({ ref, text }) => ({ ref, text: bodyText(text) }));
  const passage = knownPassage({ bible_verses: verses, bible_text: bodyText(textOf(sermon.bible_text)) });
  const isPassageKnown = verses.length > 0 || textOf(sermon.bible_text).trim() !== '';
  let block = newBlock;
  const notes: string[] = [];
  for (const line of lines) {
    const text = line.textContent?.trim() ?? '';
    if (/^H\d$/.test(line.tagName)) {
      const own = wordsAroundHeading(line.innerHTML).filter((html) => html.replace(/<(?!img)[^<>]*>/g, '').trim());
      notes.push(...own.map((html) => `<p>${html.trim()}</p>`));
      continue;
    }
    const number = line.querySelector('.sermon-bible-verse__num')?.textContent?.trim() ?? '';
    const words = line.querySelector('.sermon-bible-verse__text');
    const isNumbered = /^\d+(?::\d+)?$/.test(number);
    if (passage.hasLine(bodyText(text)) || (isNumbered && (text === number || !isPassageKnown))) continue;
    const before = isNumbered && verses.find((verse) => verseNumberOf(verse) === Number(number))?.text;
    const old = before && `>${escapeHtml(before)}<`;
    if (old && words && block.includes(old) && text === `${number} ${words.textContent?.trim()}`) {
      block = block.replace(old, () => `>${words.innerHTML}<`);
    } else if (text || line.querySelector('img')) {
      line.classList.remove(VERSE_LINE_CLASS);
      if (!line.className) line.removeAttribute('class');
      notes.push(line.outerHTML);
    }
  }
  return block + notes.join('');
}

export function passageChange(
  sermon: Fields,
  reference: string,
  { bible_text, bible_verses, versionLabel }: PassageTextRecord,
): Fields {
  const content = textOf(sermon.content);
  const locale = sermonLanguage(sermon);
  const block = buildPassageBlockHtml(
    localizeReference(reference, locale),
    bible_text,
    sermonTexts(locale).bible.foundation,
    versionLabel || undefined,
  );
  const { places, lines } = passageIn(sermon);
  const ownBlock = withOwnWords(block, sermon, lines);
  const isMarked = markedPassages(content).length > 0;
  const stored = normalizeSermonReference(reference);
  const topic = textOf(sermon.topic).trim();
  const inBrackets = /^\[([^\]]+)\]$/.exec(topic)?.[1];
  const isOnlyReference = !topic || (inBrackets && parseSingleReference(inBrackets));
  return {
    bible_text,
    bible_verses,
    bible_reference: stored,
    ...keepStudiedPassages(sermon, stored),
    topic: isOnlyReference ? `[${stored}]` : topic,
    content: insertPassageBlock(isMarked ? content : cutOut(content, places), ownBlock),
  };
}

async function readPassage(passage: PassageReference, reference: string, locale: AppLocale, signal: AbortSignal) {
  const found = await loadSermonWritingPassage(passage, { locale });
  if (found || isPhoneShellApp()) return found;
  const { data } = await api.searchBible(reference, { signal, offlineThenAiOnly: true });
  return passageFromSearchResult(passage, data.results, readSermonWritingBiblePreference(locale)?.title, locale);
}

/**
 * The user picked a passage for the open sermon, or `isBrought` it to a new one from another screen: nothing is written
 * yet then, and the page begins with its title. Nothing else ever loads one.
 */
export async function pickPassage(passage: PassageReference, { isBrought = false } = {}): Promise<void> {
  const sermon = presentSermon();
  useChoices.setState({ passage, isPassageWaiting: !sermon });
  usePassageLoad.getState().running?.controller.abort();
  const locale = sermon ? sermonLanguage(sermon) : getAppLocale();
  const reference = formatReferenceParts(passage, locale);
  const isThere =
    sermon &&
    passageTextOf(sermon) === normalizeSermonReference(reference) &&
    markedPassages(sermon.content).length > 0;
  const running = sermon ? { sermonId: sermon.id, passage, controller: new AbortController() } : null;
  usePassageLoad.setState({ running });
  if (!running || !sermon) return;
  const { signal } = running.controller;
  const loaded = await readPassage(passage, reference, locale, signal).catch(
    (error) => void (signal.aborted || console.warn('[Manual Bible Load]', error)),
  );
  if (signal.aborted) return;
  usePassageLoad.setState({ running: null });
  // The same passage in another translation takes its place.
  if (isThere && (!loaded || loaded.bible_text.trim() === textOf(sermon.bible_text).trim())) return;
  if (!loaded) return notify({ type: 'error', title: pickTexts(sermonTexts).bible.loadFailed, message: reference });
  if (!isSermonOpen(running.sermonId)) return;
  const open = openSermonOf('management');
  if (isBrought && open?.id === running.sermonId && !open.isStored && isBlankSermon(open.present())) {
    open.beginWith(passageChange(open.present(), reference, loaded));
    return inBackground('Auto Scripture Analysis', analyzeOnceIfUnstudied);
  }
  await changeSermon(running.sermonId, (now) => passageChange(now, reference, loaded), { isUndoStep: false });
  const isTyping = document.activeElement?.closest('input, textarea, [contenteditable]');
  const shown = presentSermon();
  // The page of a new sermon waits for its first words, and shows nothing but verses. Above them its title may be missing.
  if (!isTyping && shown?.id === running.sermonId && !manuscriptTextLength(shown.content))
    goToText('management', !trimmedTextOf(shown.title));
  inBackground('Auto Scripture Analysis', analyzeOnceIfUnstudied);
}

/** Bible text that the reader hands over. */
export function takeBibleText(text: string): void {
  const sermon = presentSermon();
  const { bible } = pickTexts(sermonTexts);
  if (!text.trim()) return;
  if (sermon) void changeSermon(sermon.id, { bible_text: text.trim() });
  notify({
    type: sermon ? 'success' : 'info',
    title: bible.passage,
    message: sermon ? bible.textTaken : bible.noSermonForText,
  });
}
