import type { AiTaskOptions } from '../api';
import { pickLocaleText, splitSentences } from '../platform';
import { unreadableAnswer } from './aiJson';
import { generateAiText, paragraphs } from './aiText';
import { inOneLanguage } from './asking/oneLanguage';
import { atSentenceEnd } from './asking/wholeSentences';
import { withTrueVerses } from './scripture/quotedVerses';

const sermonSummaryStyleRules = () =>
  pickLocaleText(
    '요약은 마크다운이나 목록 없이 평범한 문장과 문단으로만 작성하세요. 본문의 흐름을 따라 의미 단위로 3~6개 문단으로 나누고, 각 문단은 하나의 중심 생각을 보통 2~4개의 완결된 문장으로 담으세요. 한 문단 안의 문장은 보통의 띄어쓰기로 잇고, 의미가 바뀌는 문단 사이에만 빈 줄 하나를 두며, 문장마다 줄을 바꾸지 마세요. 제목 표시, 목록 번호, 글머리표, 하이픈, 별표, 밑줄, 백틱, 샵, 세로줄, 강조용 따옴표, 구분선, 이모지, 장식 기호는 어디에도 쓰지 마세요. 기호를 홀로 쓰거나 반복하지 말고 쉼표와 마침표 같은 보통의 문장부호만 쓰세요. 형식에 대한 설명이나 덧붙인 기호 없이 요약 문장만 출력하세요.',
    'Write the summary only as plain sentences and paragraphs, never as Markdown or lists. Divide it into 3 to 6 paragraphs by units of meaning that follow the flow of the passage, each carrying one central idea in usually 2 to 4 complete sentences. Join the sentences of a paragraph by ordinary spaces, put one blank line only between paragraphs where the meaning shifts, and do not start a new line for each sentence. Use no heading marks, list numbers, bullets, hyphens, asterisks, underscores, backticks, hash signs, pipes, quotation marks as markup, horizontal rules, emoji or decorative symbols anywhere. Never use lone or repeated symbols, only ordinary punctuation such as commas and periods. Output only the summary sentences, without any formatting explanation or extra symbols. Write in English only.',
  );

const ONLY_SIGNS = /^[\p{P}\p{S}\s]*$/u;
/** Beside a digit these belong to a reference, a date or an amount. */
const NUMBER_SIGN = /[\p{Pd}\p{Sc}~·/%°]/u;
/** Korean particles follow right behind these: 『천로역정』에서. */
const CLOSING_SIGN = /[\p{Pe}\p{Pf}>]/u;

function plainSign(sign: string, at: number, line: string): string {
  const beside = line.charAt(at - 1) + line.charAt(at + 1);
  if (NUMBER_SIGN.test(sign) && (/\d/.test(beside) || /^\d . \d$/.test(line.slice(at - 2, at + 3)))) return sign;
  // "Grace came first — we came later."
  if (/[–—]/.test(sign)) return ', ';
  // "well-known" is one word.
  if (sign === '-' && /^[a-z]{2}$/i.test(beside)) return sign;
  // "7×70", "Jesus + nothing = everything"
  if (/[+×÷=]/.test(sign)) return sign;
  // "신·구약"
  if (sign === '·' && /^[가-힣]{2}$/.test(beside)) return sign;
  return sign === '~' || CLOSING_SIGN.test(sign) ? '' : ' ';
}

function cleanSummaryLine(line: string): string {
  const clean = line
    .trim()
    .replace(/^#{1,6}\s*/, '')
    .replace(/^> ?/, '')
    .replace(/^(?:[\p{Pd}*+•·‣▪◦|]+\s*|\d+[.)]\s+)/u, '')
    .replace(/^(?:서론|본론|결론|핵심(?: 메시지)?|Introduction|Body|Conclusion|Key (?:takeaway|message)): /i, '')
    .replace(/[*_`#]|\ufe0f/g, '')
    // Behind a whole sentence a dash is no comma.
    .replace(/(?<=[.!?…]["'’”]?)\s+[–—]\s+/g, ' ')
    .replace(/[^\p{L}\p{M}\p{N}\s.,!?;:&()'"‘’“”…]/gu, plainSign)
    // "At 3 a.m., …"
    .replace(/(?!(?<=\p{L})\.[,;:](?![.,!?;:]))[.,!?;:]+([.,!?;:])/gu, '$1')
    .replace(/\s+([.,!?;:])/g, '$1')
    .replace(/[ \t]+/g, ' ')
    .trim();
  return ONLY_SIGNS.test(clean) ? '' : clean;
}

/** "1. 한밤중에도 찬송하십시오" above its text would run on into it. */
const NUMBERED_HEADING =
  /^([ \t]*\d+[.)] [^\n]*[\p{L}\p{N})])(?<!며|고|서|면|지만)[ \t]*(?=\n[ \t]*(?:[-*•] )?[\p{Lu}\p{Lo}"“‘'])/gmu;

const CONNECTIVE = /^(?:그러나|하지만|반면|따라서|그러므로|또한|이제|이처럼|결국|그렇지만|한편)(?:[\s,，]|$)/;

function splitLongParagraph(paragraph: string, length: number): string[] {
  if (paragraph.length <= length) return [paragraph];
  const packed: string[] = [];
  for (const sentence of splitSentences(paragraph).map((each) => each.trim())) {
    const last = packed.at(-1) ?? '';
    const turns = CONNECTIVE.test(sentence) && last.length >= length * 0.45;
    if (!last || turns || last.length + 1 + sentence.length > length) packed.push(sentence);
    else packed[packed.length - 1] = `${last} ${sentence}`;
  }
  return packed;
}

/** Plain paragraphs of a length that reads well in a bulletin. */
export function formatSummaryParagraphs(text: unknown, targetChars = 500): string {
  if (typeof text !== 'string') return '';
  const length = Math.min(220, Math.max(100, Math.round(targetChars / 3)));
  const blocks = text
    .replace(/\r\n?/g, '\n')
    .replace(NUMBERED_HEADING, '$1.')
    .split(/\n\s*\n/)
    .map((block) => block.split('\n').map(cleanSummaryLine).filter(Boolean).join(' '));
  return paragraphs(...blocks.flatMap((block) => splitLongParagraph(block, length)));
}

/** A summary doesn't speak of itself: a paragraph that does hands it over, or offers another one. */
const HANDED_OVER = new RegExp(
  `^(?:${[
    '(?=[^\\n]*(?:설교|원고|말씀하신|요청|아래))(?:(?:좋은 |(?![은는] )[^.!?\\n]){0,20}[.!?]+ )?(?:(?!(?:[은는가]|(?<!같)이) )[^.!?\\n]){0,60}요약(?:문|본| 결과)?(?:입니다|[은을] (?:다음과 같|전해 드)[^.!?\\n]{0,6}|했습니다|해 (?:보았|봤|드)[^.!?\\n]{0,6}|할 수 있습니다)[.!:]*',
    '\\[?[^.!?\\n]{0,12}요약문?(?: ?\\([^()\\n]*\\))?\\]?:?',
    "(?:[^\\n]{0,80} )?(?:here(?:['’]s| is)|below is) [^.!?\\n]{0,40}\\bsummary\\b[^\\n]*:",
    "I(?:['’]ve| have) summari[sz]ed [^\\n]*",
    '(?:Sermon )?Summary(?: \\([^()\\n]*\\))?',
    // The title and the passage stand above the summary already.
    '(?:\\n?(?:(?:설교 )?제목|본문|(?:Sermon )?Title|Scripture|Passage|Text): [^\\n.]{1,60})+',
  ].join('|')})[ \\t]*\\n\\s*\\n`,
  'i',
);
/** "[마침 기도문]" and "요약:", since a closing prayer is asked for here, too. "기도: 하나님과 나누는 말" is a sentence. */
const OWN_NAME =
  /^\[?(?:(?:설교 )?요약문?|(?:마침|마무리) ?기도문?|기도문|기도(?!: )|(?:Sermon )?Summary|(?:A )?Closing Prayer|Prayer(?!: ))(?:\]:?|:|(?=\n))\s+(?=\S)/i;
const OFFERED =
  /\n\s*\n(?:(?:이|본) 요약[^\n]*|[^.!?\n]*(?:버전|글자 ?수|더 (?:짧게|길게))[^.!?\n]*(?:필요하신가요\?|드릴 수(?:도)? 있습니다\.|(?:말씀해|알려|요청해) ?주세요[.!])|This summary [^\n]*|(?:If you['’]d like|Would you (?:like|prefer)|Want|Happy to|I can)\b[^.!?\n]*\b(?:version|the length|shorter|shorten|tighten|turn this into)\b[^.!?\n]*[.!?])\s*$/i;

/** One attempt: the length is reported, not enforced. */
export async function summarizeSermon(
  { manuscript, targetChars, instruction = '' }: { manuscript: string; targetChars: number; instruction?: string },
  options: AiTaskOptions = {},
) {
  const task = pickLocaleText(
    `다음 설교 원고를 약 ${targetChars}자 한국어로 요약하세요. `,
    `Summarize the sermon manuscript below in about ${targetChars} characters, in English only. `,
  );
  const rules = sermonSummaryStyleRules();
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
  };
  const written = await generateAiText(paragraphs(task + instruction, rules, manuscript), {
    ...options,
    onTruncated,
    // Nobody can write much about a few lines.
    characters: Math.min(targetChars, manuscript.length / 5),
    // However short, it is whole sentences.
    enoughLetters: 1,
    vellicordFeature: 'sermon',
    systemInstruction: rules,
    maxOutputTokens: Math.min(32_768, Math.max(1024, Math.round(targetChars * 2))),
  });
  const told = written.replace(HANDED_OVER, '').replace(OWN_NAME, '').replace(OFFERED, '');
  const plain = formatSummaryParagraphs(isCut ? atSentenceEnd(told) : told);
  const summary = await withTrueVerses(await inOneLanguage(plain, manuscript, options), {
    given: manuscript,
    signal: options.signal,
  });
  if (!summary) throw unreadableAnswer();
  const charCount = [...summary].length;
  return {
    data: {
      success: true,
      summary,
      targetChars,
      charCount,
      charCountNoSpaces: [...summary.replace(/\s/g, '')].length,
      attempts: 1,
      withinTolerance: charCount === targetChars,
      tolerance: 0,
      engine: 'Vellicord AI',
      ...(isCut ? { is_cut: true } : {}),
    },
  };
}
