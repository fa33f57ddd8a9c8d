import { withoutTags } from './markup';
import type { Sources } from './sources';

export const LAST_GREEK_NUMBER = 5624;

/** An entry of Strong's dictionaries of 1890. */
export interface StrongsEntry {
  readonly strong: string;
  readonly lang: 'greek' | 'hebrew';
  readonly word: string;
  readonly transliteration: string;
  readonly definition: string;
}

export function greekEntries(sources: Sources): StrongsEntry[] {
  const xml = sources.packageText('strongs/greek/StrongsGreekDictionaryXML_1.4/strongsgreek.xml');
  const entries: StrongsEntry[] = [];
  for (const [, number = '', body = ''] of xml.matchAll(/<entry strongs="0*(\d+)">(.*?)<\/entry>/gs)) {
    const head = body.match(/<greek [^>]*unicode="([^"]*)" translit="([^"]*)"\/>/);
    if (!head) continue; // the number is not in use
    const [tag, word = '', transliteration = ''] = head;
    const rest = body.slice((head.index ?? 0) + tag.length);
    const part = (name: string) => textOf(rest.match(new RegExp(`<${name}>(.*?)</${name}>`, 's'))?.[1] ?? '');
    const remark = textOf(rest.replace(/<(strongs_def|strongs_derivation|kjv_def)>.*?<\/\1>/gs, ' '));
    entries.push({
      strong: `G${number.padStart(4, '0')}`,
      lang: 'greek',
      word: word.normalize('NFC'),
      transliteration: plainGreekLetters(transliteration),
      definition: definition(`${part('strongs_def')} ${remark}`.trim(), part('strongs_derivation'), part('kjv_def')),
    });
  }
  return entries;
}

/** Headwords that the source gives with vowels that the word never has. */
const MISPOINTED: Readonly<Record<string, string>> = { 2617: 'חֶסֶד' };

/** The Hebrew file's lists of meanings and its other reference numbers are under copyright and stay out. */
export function hebrewEntries(sources: Sources): StrongsEntry[] {
  const xml = sources.packageText('strongs/hebrew/StrongHebrewG.xml');
  return Array.from(xml.matchAll(/<div type="entry" n="(\d+)">(.*?)<\/div>/gs), ([, number = '', body = '']) => {
    const head = body.match(/<w [^>]*ID="H\d+"[^>]*>/)?.[0] ?? '';
    const attribute = (name: string) => head.match(new RegExp(` ${name}="([^"]*)"`))?.[1] ?? '';
    const note = (type: string) => textOf(body.match(new RegExp(`<note type="${type}">(.*?)</note>`, 's'))?.[1] ?? '');
    return {
      strong: `H${number.padStart(4, '0')}`,
      lang: 'hebrew',
      word: MISPOINTED[number] ?? attribute('lemma'),
      transliteration: plainLatinLetters(attribute('xlit')),
      definition: definition(note('explanation'), note('exegesis'), note('translation')),
    };
  });
}

export const plainLatinLetters = (text: string) =>
  text
    .replace(/ᵉ/g, 'e')
    .normalize('NFD')
    .replace(/[^\p{Script=Latin}\s-]/gu, '');

/** Only the long vowels ē and ō keep their mark: a reader of Hangul transcriptions would lose any other marked vowel. */
const plainGreekLetters = (text: string) =>
  text
    .normalize('NFD')
    .replace(/(?!\u0304)[^\p{L}]/gu, '')
    .replace(/y/g, 'u')
    .replace(/Y/g, 'U')
    .normalize('NFC');

function definition(meaning: string, origin: string, usage: string): string {
  // The source ends an origin at its first semicolon, also where that stands inside a bracket.
  const isCut = origin.split('(').length > origin.split(')').length;
  const [, endOfOrigin, rest = ''] = (isCut && /^([^;]*\)[^;]*); (.+)$/s.exec(meaning)) || [];
  if (endOfOrigin) return definition(rest, `${origin}; ${endOfOrigin}`, usage);
  return [meaning, origin && `Origin: ${origin}`, usage && `KJV: ${usage}`].filter(Boolean).join('\n');
}

/** Plain text in which other words and numbers that an entry refers to can be read. */
const textOf = (xml: string) =>
  withoutTags(
    xml
      .replace(/<greek [^>]*unicode="([^"]*)"[^>]*\/>/g, '$1')
      .replace(/<strongsref language="(\w)\w*" strongs="0*(\d+)"\/>/g, '$1$2')
      .replace(/<w [^>]*lemma="([^"]*)"[^>]*src="(\d+)"[^>]*\/>/g, '$1 (H$2)')
      .replace(/<w [^>]*lemma="([^"]*)"[^>]*\/>/g, '$1'),
  )
    .replace(/^:?--|;$/g, '')
    .trim();
