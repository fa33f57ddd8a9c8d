import { create } from 'zustand';
import { api } from '../../api';
import { sermonTexts } from '../../i18n';
import { escapeHtml, getAppLocale, inBackground, isPhoneShellApp, notify, pickTexts, textOf } from '../../platform';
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
} from '../../scripture/references';
import { VERSE_LINE_CLASS } from '../../scripture/verseLines';
import { useChoices } from '../open/choices';
import { passageTextOf } from '../open/displayForm';
import { changeSermon, isSermonOpen, presentSermon } from '../open/openSermon';
import type { Fields } from '../records/sermonRow';
import { analyzeOnceIfUnstudied } from '../study/scriptureAnalysis';
import type { LooseSermon } from '../text';
import { cutOut, isReferenceLine, manuscriptBlocks, markedPassages } from '../text/manuscriptBlocks';
import { bodyText, verseNumberOf } from './verseRefresh';
import { storedVersesOf } from './verseTools';

export const usePassageLoad = create<{
  running: { sermonId: string; passage: PassageReference; controller: AbortController } | null;
}>(() => ({ running: null }));

/** Where the manuscript holds its passage: in a block, or under the headings of a draft. */
function passagePlaces(sermon: LooseSermon): { start: number; end: number }[] {
  const [marked] = markedPassages(textOf(sermon.content));
  if (marked) return [marked];
  const blocks = manuscriptBlocks(sermon);
  const isDraft = blocks.some(({ kind, section }) => kind === 'section' && (section === '본문' || section === '제목'));
  return isDraft ? blocks.filter(({ section }) => section === '본문') : [];
}

/**
 * The new block with what the user wrote into the old passage: a verse that was changed stays as it is, or stands behind
 * the block with the notes from between the verses.
 */
function withOwnWords(newBlock: string, sermon: LooseSermon, old: string): string {
  const { body } = new DOMParser().parseFromString(`<body>${old}`, 'text/html');
  const heading = body.querySelector(':scope > h2');
  heading?.remove();
  const isBlock = old.startsWith('<!--');
  const stored = new Map(storedVersesOf(sermon).map((verse) => [verseNumberOf(verse), bodyText(verse.text)]));
  let block = newBlock;
  // The app's own heading ends with the reference or the Bible's name in brackets.
  const isOurs = !isBlock || !heading || /[\d)]\s*$/.test(heading.textContent ?? '');
  const notes = isOurs ? [] : [`<p>${heading.innerHTML}</p>`];
  for (const part of [...body.children].flatMap((child) => (child.matches('div') ? [...child.children] : child))) {
    const number = part.querySelector('.sermon-bible-verse__num');
    const words = part.querySelector('.sermon-bible-verse__text');
    const before = number ? stored.get(Number.parseInt(number.textContent ?? '', 10)) : undefined;
    const text = part.textContent?.replace(number?.textContent ?? '', '').trim();
    // Under a draft's headings other verses may stand as well.
    const isOld = text === before || (before ? !text : isBlock || textOf(sermon.bible_text).includes(text ?? ''));
    if (number ? isOld : isReferenceLine(text ?? '')) continue;
    const line = before && words ? `>${escapeHtml(before)}<` : '';
    if (line && block.includes(line)) {
      block = block.replace(line, () => `>${words?.innerHTML}<`);
    } else if (text || part.querySelector('img')) {
      part.classList.remove(VERSE_LINE_CLASS);
      if (!part.className) part.removeAttribute('class');
      notes.push(part.outerHTML);
    }
  }
  return block + notes.join('');
}

export function passageChange(
  sermon: LooseSermon,
  reference: string,
  { bible_text, bible_verses, versionLabel }: PassageTextRecord,
): Fields {
  const content = textOf(sermon.content);
  const block = buildPassageBlockHtml(
    reference,
    bible_text,
    pickTexts(sermonTexts).bible.foundation,
    versionLabel || undefined,
  );
  const places = passagePlaces(sermon);
  const old = places.map(({ start, end }) => content.slice(start, end)).join('');
  const ownBlock = withOwnWords(block, sermon, old);
  const isMarked = markedPassages(content).length > 0;
  const stored = normalizeSermonReference(reference);
  const topic = textOf(sermon.topic).trim();
  const inBrackets = /^\[([^\]]+)\]$/.exec(topic)?.[1];
  const isOnlyReference = !topic || (inBrackets && parseSingleReference(inBrackets));
  return {
    bible_text,
    bible_verses,
    bible_reference: stored,
    topic: isOnlyReference ? `[${stored}]` : topic,
    content: insertPassageBlock(isMarked ? content : cutOut(content, places), ownBlock),
  };
}

async function readPassage(passage: PassageReference, reference: string, signal: AbortSignal) {
  const locale = getAppLocale();
  const found = await loadSermonWritingPassage(passage, { locale });
  if (found || isPhoneShellApp()) return found;
  const { data } = await api.searchBible(reference, { signal, offlineThenAiOnly: true });
  return passageFromSearchResult(passage, data.results, readSermonWritingBiblePreference(locale)?.title, locale);
}

/** The user picked a passage for the open sermon. Nothing else ever loads one. */
export async function pickPassage(passage: PassageReference): Promise<void> {
  const sermon = presentSermon();
  useChoices.setState({ passage, isPassageWaiting: !sermon });
  usePassageLoad.getState().running?.controller.abort();
  const reference = formatReferenceParts(passage, getAppLocale());
  const isThere =
    sermon &&
    passageTextOf(sermon) === normalizeSermonReference(reference) &&
    markedPassages(sermon.content).length > 0;
  const running = sermon && !isThere ? { sermonId: sermon.id, passage, controller: new AbortController() } : null;
  usePassageLoad.setState({ running });
  if (!running) return;
  const { signal } = running.controller;
  const loaded = await readPassage(passage, reference, signal).catch(
    (error) => void (signal.aborted || console.warn('[Manual Bible Load]', error)),
  );
  if (signal.aborted) return;
  usePassageLoad.setState({ running: null });
  if (!loaded) return notify({ type: 'error', title: pickTexts(sermonTexts).bible.loadFailed, message: reference });
  if (!isSermonOpen(running.sermonId)) return;
  await changeSermon(running.sermonId, (now) => passageChange(now, reference, loaded), { isUndoStep: false });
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
