// What a model writes around and between its words. Every text that isn't part of a talk passes here once, as it arrives.
// The form that was asked for tells the text from the talk around it. Only where a model left the form out, its greetings
// and offers are known by their words.
import { fieldsOf, isPlainObject } from '../../platform';
import { aiAnswerToPlainText } from '../answerText';
import { plain as plainName, textWithin } from './form';

/** It has a line of its own. Praise of the question may stand before the text, and then counts only beside other talk. */
const ASSENT =
  /^(?:네, 알겠습니다|(?:네, )?물론(?:입니다|이죠)|알겠습니다|좋은 질문입니다|Thank you for (?:the|your) question|Sure(?: thing)?|Certainly|Of course|Absolutely|Understood|Great question)(?:(?<=question|질문입니다)!|[.,!]?\s*\n)\s*/i;
/** What a text is called by who hands it over. */
const NAMES = {
  ko: '(?:서론|본론|결론|기도문|설교문?|원고|초안|예화|요약문?|브리핑|답변|해설|자료|글)',
  en: '(?:introduction|conclusion|section|(?:opening|closing) prayer|sermon|manuscript|draft|revised text|illustration|summary|entry|analysis|briefing|version|continuation)',
};
/** "Here is a story:" is a preacher's, "Sure! Here is a story:" is not. */
const ANY_NAME = `(?:${NAMES.en}|prayer|story|text|next part)`;
const COURTESY =
  '(?:(?:네|예|좋습니다|물론입니다|물론이죠|알겠습니다|좋은 질문입니다|안녕하세요|목사님|Great|Hello|Hi|Okay|Got it|Sure|Of course|Certainly|Absolutely|Understood)(?:,? (?:목사님|Pastor|question|there))?[.,!]+\\s*)*';
/** A prayer or a text may be somebody else's: "다음은 본회퍼가 쓴 글입니다". */
const NOT_OF_OTHERS =
  '(?![^.!?\\n]*(?:[이가] [^.!?\\n]{0,20}(?:쓴|남긴|드린|지은|보낸|보내 주신) |(?<!설교|예배)의 (?:기도문|글)))';
/** Mostly a line of its own: within a paragraph "Here is the story of a man" and "Here is your God!" are a sermon's. */
const HANDED_OVER = new RegExp(
  `^${COURTESY}(?:${[
    '(?:(?:다음은|아래는|여기) )?(?:(?:요청|부탁|문의|제공)하신|제공해 ?주신) [^.!?:\\n]{1,80}(?:니다|세요|요)(?:[.!:]+\\s*|\\s*\\n)',
    `(?:다음은|아래는|여기) ${NOT_OF_OTHERS}[^.!?\\n]{0,80}${NAMES.ko}(?:[을를])?[^.!?\\n]{0,12}니다(?::\\s*|[.!]?\\s*\\n)`,
    '[^.!?\\n]{0,60}작성해 드(?:리겠|렸)습니다[.!:]*\\s*\\n',
    '(?:이어서 작성(?:하겠습|합)니다|[^.!?\\n]{0,20}원고를 [^.!?\\n]{0,20}요약해 ?드(?:리겠습|립)니다)[.!:]*\\s*\\n',
    '(?:아래와 같이|다음과 같이|(?:본문|말씀하신|주신)[^.!?\\n]{0,30} 바탕으로)[^.!?\\n]{0,30} 작성(?:했|하였|해 ?보았|해 ?봤)습니다[.!:]*\\s*\\n',
    '(?:[^.!?\\n]{0,60}(?:바탕으로 한|본문으로 한|맞춘|반영한) (?:설교 )?(?:서론|본론|결론|원고|초안|설교문|요약문|수정본)|수정본|설교 요약)입니다[.:]*\\s*\\n',
    '(?:(?:다음은 )?이어지는 [^.!?\\n]{0,12}(?:내용|부분|원고|글)입니다[.:]*|\\((?:이어서|계속)\\))\\s*\\n',
    '기꺼이 도와 ?드리겠습니다[.!]*\\s*\\n',
    '(?:다음은|아래는) [^.!?\\n]{0,60}작성한 본문입니다[.:]*\\s*\\n',
    '(?:[^.!?:\\n]{0,12}원고를 요약하면 )?(?:아래와|다음과) 같(?:습니다|이 정리했습니다)[.:]*\\s*\\n',
    '(?:답변|최종본|Response|Answer|Final version):\\s*\\n',
    'As requested(?:, here (?:is|are) [^.!?\\n]{0,100})?[.:]\\s*\\n',
    "(?:I(?:['’]d| would) be (?:happy|glad) to help(?: you)?(?: with (?:that|this))?|Here you go)[.!:]*\\s*",
    `I(?:['’]ve| have) (?:written|drafted|prepared) [^.!?\\n]{0,60}\\b${NAMES.en}\\b[^.!?\\n]{0,60}[.!:]\\s*\\n`,
    `(?:(?:Thank you for [^.!?,\\n]{0,60}|This is an? \\w+ (?:sermon|message)|Based on [^.!?,\\n]{0,60})[.!,] )?(?:Here(?: is|['’]s| are)|Below (?:is|are)|The following is) [^.!?\\n]{0,100}\\b${NAMES.en}\\b[^.!?\\n]{0,60}:\\s*\\n`,
    "(?:Here(?: is|['’]s| are)|Below (?:is|are)) (?:the|an?|your) (?:(?:introduction|conclusion|section|manuscript|draft)(?: of the sermon)?|[^.!?\\n]{0,30}(?:summary of the sermon(?: manuscript)?|briefing on [^.!?\\n]{1,60}))[.!]\\s*\\n",
    `(?<=[.,!]\\s+)(?:Here it is|(?:Here(?: is|['’]s)|Below is) [^.!?:\\n]{0,60}\\b${ANY_NAME}\\b[^.!?:\\n]{0,60})[.!:]\\s*\\n`,
    `(?:Here(?: is|['’]s| are)|Below (?:is|are)) [^.!?\\n]{0,60}\\b${ANY_NAME} for your (?:sermon|congregation|service)[^.!?\\n]{0,60}[.!:]\\s*\\n`,
    `Below is (?:the|an?|your) ${NAMES.en}[.!]\\s*\\n`,
    `(?:Here(?: is|['’]s| are)|Below (?:is|are)) [^.!?\\n]{0,100}\\b(?:requested|you (?:asked|wanted)|your request)\\b[^.!?\\n]{0,60}[.!:]\\s*`,
  ].join('|')})`,
  'i',
);
/** What is done to a text. Whoever preaches offers prayer, help or a talk after the service. */
const WRITING = {
  ko: '(?:다듬어|수정해|보완해|추가해|작성해|정리해|요약해|준비해|확장해|바꾸어|바꿔|줄여|조절해|조정해|고쳐|발전시켜|써|만들어)',
  en: '(?:write|rewrite|draft|add|adjust|adapt|expand|revise|refine|shorten|tailor|tweak|turn this|make (?:it|this|any|the)|create|continue|include|provide)',
};
/** "알겠습니다. 본문에 맞춘 내용을 정리해 드립니다." Without the assent a preacher may say so; of somebody else, and where no text is named, also with it. */
const ASSENT_TO_WRITE = new RegExp(
  `^(?:(?:네|예|물론입니다|물론이죠|알겠습니다|좋습니다|좋아요|좋은 질문입니다)(?:, 목사님)?[.,!]\\s*(?:목사님[.,!]\\s*)?)+(?:${[
    `(?=[^.!?\\n]*(?:서론|본론|결론|기도문|설교문|원고|초안|브리핑|내용|부분|문단|작성|써 드))(?:(?![은는이가]\\s(?!${NAMES.ko}|문단|부분))[^.!?\\n]){0,80}(?:${WRITING.ko} ?(?:드립니다|드리겠습니다|드렸습니다|드릴게요|보았습니다|봤습니다|보겠습니다|볼게요)|(?:작성|정리|요약|준비|수정)(?:했습니다|하겠습니다))`,
    `[^.!?:\\n]{0,60}(?:바탕으로 한|위한|맞춘|반영한) ${NAMES.ko}입니다`,
  ].join('|')})[.!:]*\\s*\\n\\s*`,
);
/** In a paragraph of its own: "네, 목사님. 말씀하신 방향으로 풀어 보겠습니다.", "Of course. Here is a summary of it." */
const TO_PASTOR =
  /^(?:(?:네|예|물론입니다|물론이죠|알겠습니다|좋습니다)[,.!] 목사님[,.!][^.!?\n]{0,60}(?:풀어|써|살펴|정리|작성)[^.!?\n]{0,6}(?:겠습니다|드릴게요|드립니다)|(?:Absolutely|Sure(?: thing)?|Certainly|Of course|Okay|Great)(?:,? Pastor|[.,!] [Hh]ere(?: is|['’]s) [^\n]{0,60}\b(?:summary|briefing|introduction|conclusion|manuscript|draft|version))\b[^.!?\n]{0,120})[.!:]*\s*\n\s*\n/;
/** At the end of a text, also within its last paragraph. */
const OFFER = new RegExp(
  `(?:^|(?<=[.!?…”"’)\\]]\\s*|\\n))(?:${[
    '(?:(?:이|위) (?:글|내용|자료|답변|초안|원고|예화|요약)[이가] |이 (?:서론|결론|초안|원고)[이가] [^.!?\\n]{0,40})?도움이 되(?!는 )[^.!?\\n]{0,30}(?:바랍니다|좋겠습니다)',
    '(?:혹시 )?(?:추가|수정|보완|변경|조정|더 (?:필요|궁금|원하)|다른 (?:버전|내용|예화|자료|질문|도움))[^.!?\\n]{0,60}면,? (?:(?:언제든지?|편하게|편히) )?(?:말씀해?|알려|요청해|문의해) ?주[^.!?\\n]{0,30}',
    `[^.!?\\n]{0,30}(?:개요|예화|버전|질문|초안|기도문)[^.!?\\n]{0,6} ${WRITING.ko} ?드릴 수(?:도)? 있(?:습니다|어요)`,
    `그에 맞(?:춰|게) [^.!?\\n]{0,30}${WRITING.ko} ?드리겠습니다`,
    'I hope (?:this(?: summary| draft)?|that|it) (?:helps|is (?:helpful|useful)|meets [^.!?\\n]{0,60}|works)(?: (?:for|with|in) [^.!?\\n]{0,60})?',
    '(?:Please )?(?:let me know (?:if|whether|what|which|how)|feel free to)(?![^.!?\\n]*\\b(?:pray|forward))[^.!?\\n]{0,40}\\b(?:version|shorter|longer|change|adjust|revis|expand|add|another|anything|more|further|questions?|different|tweak|modif|like me|proceed)[^.!?\\n]{0,60}',
    `Would you like me to ${WRITING.en}\\b[^.!?\\n]{0,100}`,
    `If you(?:['’]d| would)? (?:like|need|want|prefer)[^.!?\\n]{0,80}\\b(?:I can(?: also)?|I['’]d be (?:happy|glad) to) ${WRITING.en}\\b[^.!?\\n]{0,120}`,
    "If you(?:['’]d| would)? (?:like|need|want|have)[^.!?\\n]{0,40}\\b(?:version|shorter|longer|changes?|adjust|revis|anything|further|different|tweak)[^.!?\\n]{0,40}\\b(?:let me know|feel free to ask)",
  ].join('|')})[.!?]*$`,
  'i',
);

const LENGTH =
  '[([][^)\\]\\n]{0,60}?[\\d,]+ ?(?:자|문장|문단|words?|sentences|characters)(?![가-힣])[^)\\]\\n]{0,20}[)\\]]|' +
  '[([]?(?:(?:총 )?글자 ?수|Word count|(?:Total )?character(?:s| count)):? (?:약 ?|~|(?:approx(?:\\.|imately)|about) )?[\\d,]+ ?(?:자|words?|characters?)?[)\\]]?|(?:총|※ 약) [\\d,]+자(?: 분량입니다)?|' +
  '[([](?:(?:기도|낭독|설교) 시간: ?)?약 \\d+분[)\\]]';
/** Who counts the letters of a text takes the count for its last line. */
const LENGTH_AT_END = new RegExp(`\\n\\s*(?:${LENGTH})[.!?]*$`, 'i');

/** A last line of its own about the text: how long it is, what else could be written, a wish for the preacher. */
const AFTERWORD = new RegExp(
  `\\n\\s*(?:${[
    LENGTH,
    '(?:참고|안내|Note): [^\\n]{0,40}(?:초안|draft)[^\\n]{0,80}',
    '(?:Note: )?(?:Please )?feel free to (?:adapt|adjust|tailor|modify|personali[sz]e) [^\\n]{0,80}',
    '(?:Note: )?(?:This summary is )?(?:approximately|about) [\\d,]+ (?:words|characters)',
    "I can also [^.!?\\n]{0,60}\\b(?:if you(?:[’']d)? (?:prefer|like|want|wish)|version)\\b[^.!?\\n]{0,30}",
    '[([<—-] ?(?:끝|End(?: of [^)\\]\\n]{1,20})?) ?[)\\]>—-]',
    '(?:※|주의:|참고:) ?[^\\n]{0,20}AI[^\\n]{0,60}',
    `[^.!?\\n]{0,40}면 [^.!?\\n]{0,40}${WRITING.ko} ?(?:드리겠습니다|드릴게요|드릴까요|드릴 수 있(?:습니다|어요))`,
    '[^.!?\\n]{0,20}(?:분량|버전|문체|어조|톤|강조점|궁금|수정|청중을)[^.!?\\n]{0,30}면 [^.!?\\n]{0,10}(?:말씀해|알려) ?주세요',
    '궁금하신 점이 있으(?:시)?면 (?:언제든지? |편하게 |편히 )?물어보세요',
    '(?:혹시 )?더 (?:보완|수정|추가|다듬)[^.!?\\n]{0,30}면 [^.!?\\n]{0,10}(?:말씀해|알려) ?주세요',
    '(?:※ )?(?:위 (?:내용|글)|(?:이|위|본) (?:서론|결론|원고|초안|요약))[은는] [^\\n]{0,60}(?:원문|다듬|수정|활용|조정|구성|분량)[^\\n]{0,40}',
    '목사님의 (?:사역|설교)[^.!?\\n]{0,12}응원합니다',
    '이 설교문?[이가] 목사님[^.!?\\n]{0,16}도움이 되[^.!?\\n]{0,12}(?:바랍니다|좋겠습니다)',
    '(?:다른|혹시|이어서) [^.!?\\n]{0,20}(?:써|작성해|줄여|바꿔) ?드릴까요|[^.!?\\n]{0,40}(?:작성해|정리해|줄여|만들어|다뤄) ?드릴까요|이 (?:내용|설교|글|요약|원고)[^.!?\\n]{1,50} 드릴까요',
    '[^.!?\\n]{0,20}설교(?: 준비에 [^.!?\\n]{0,8}(?:도움|보탬|유익)이 되|가? ?되시|가 은혜롭게 전해지)[^.!?\\n]{0,12}(?:바랍니다|기도합니다|소망합니다)',
    `(?:(?:Would you like|Do you want|Want) me to (?:${WRITING.en}|develop|suggest|help with the next)|(?:Would you like|Do you want) (?:an?|another) [^.!?\\n]{0,20}(?:version|prayer|illustration|outline))\\b[^.!?\\n]{0,80}`,
    "Is there anything else (?:I can|you(?:['’]d| would) like)\\b[^.!?\\n]{0,60}",
    "Is there anything you(?:['’]d| would) like me to (?:change|adjust|add|revise)[^.!?\\n]{0,40}",
    "I(?:['’]ve| have)? (?:kept|preserved) (?:(?:the|your) original |the (?:meaning|structure|tone) |(?:this|it) to [^\\n]{0,20}words)[^\\n]{0,80}",
    'This (?:introduction|conclusion|summary|draft|version|revision) (?:is (?:about|around|designed)|captures|sets|aims|uses|keeps|opens|ties|runs|includes|connects)\\b[^\\n]{0,160}',
    '(?:Want me to(?: also)?|Shall I) (?:write|draft|prepare|turn this into|expand|continue with|add|revise)\\b[^.!?\\n]{0,60}',
    'Hope (?:this|that|it) helps|May God bless your (?:sermon|preaching)',
    'Happy preaching|(?:Blessings on|I hope this|Praying (?:that )?this) [^.!?\\n]{0,40}\\byour (?:sermon|preparation|preaching|congregation)[^.!?\\n]{0,30}',
  ].join('|')})[.!?]*$`,
  'i',
);

/** What was changed in a text is told in a list below a heading of its own. */
const CHANGES =
  /\n\s*\[?(?:(?:주요 )?(?:변경|수정) ?(?:사항|내용|포인트)(?: 요약)?|(?:Key |Summary of )changes|What I changed|(?:Key )?Changes made)\]?(?::?[ \t]*(?:\n\s*(?:•|\d+\.) [^\n]*)+|: [^\n]+)$/i;

/** "If you'd like, I can also turn this into:" and a list. */
const OFFERS =
  /\n\s*(?:(?:If you(?:['’]d| would) (?:like|prefer)|Would you like)[^\n]*\b(?:I can|me to)\b[^\n]*:(?:\n\s*• [^\n]*)+|(?:원하시면|필요하시면)[^\n]*(?:\n\s*• [^\n]*)+\n[^\n]* 드릴(?:게요|까요| 수 있습니다)[.!?]*)$/i;

const GREETINGS = [TO_PASTOR, ASSENT_TO_WRITE, HANDED_OVER, ASSENT, HANDED_OVER];

/** An offer is made to one person, about a text. Whoever speaks of others, of "us" or of the service preaches. */
const PREACHED =
  /우리|여러분| 분[이은들]|예배 후|\b(?:we|us|our|my|he|she|him|her|his|pray|today|this week|after the service)\b/i;

/** A preacher, too, may end so: it is about no text. */
const OFFERS_HELP =
  /^\s*(?:[^.!?\n]*(?:것이|도움이|질문이) [^.!?\n]*면[^.!?\n]*주세요|(?:please )?(?:let me know|feel free|if you)\b[^.!?\n]*\b(?:questions|anything(?! else)|more(?! \w))\b[^.!?\n]*)[.!]*$/i;

/** In a line about the text another such sentence may stand, or "말씀해 주세요!". */
const isSaidAboutText = (sentence: string): boolean =>
  [OFFER, AFTERWORD].some((talk) => talk.test(`\n${sentence}`)) && !PREACHED.test(sentence);
const ASKS_TO_TELL = /^(?:(?:언제든지 |편하게 )?(?:말씀(?:만 )?해|알려) ?주세요|Just let me know)[.!]*$/;

function withoutLastTalk(text: string): string {
  const at = text.lastIndexOf('\n');
  const line = text.slice(at + 1);
  const inBrackets = /^\(([^()]*)\)$/.exec(line)?.[1];
  const sentences = (inBrackets ?? line).split(/(?<=[.!?])\s+/);
  const isTalk = (sentences.length > 1 || inBrackets !== undefined) && sentences.some(isSaidAboutText);
  return at > 0 && isTalk && sentences.every((each) => isSaidAboutText(each) || ASKS_TO_TELL.test(each))
    ? text.slice(0, at).trim()
    : text;
}

/**
 * Greetings before a text and offers after it. What would leave nothing stays. In a part of an answer an assent by itself
 * is the preacher's own.
 */
function withoutTalk(given: string, isWhole: boolean): string {
  const text = given.trim();
  let body = withoutLastTalk(text);
  for (const talk of [OFFERS, OFFER, AFTERWORD, OFFER, AFTERWORD, CHANGES, AFTERWORD])
    body = body.replace(talk, (said) => (PREACHED.test(said) ? said : '')).trim() || body;
  let rest = body;
  for (const talk of GREETINGS) if (isWhole || talk !== ASSENT) rest = rest.replace(talk, '').trim() || rest;
  const [before, after] = [body.slice(0, body.length - rest.length), text.slice(body.length)];
  // "Here you go. He gave me the bread.": a greeting ends its line. What may be a sermon's is talk only beside other talk.
  const isTalk = /\n\s*$/.test(before) || (after !== '' && !OFFERS_HELP.test(after));
  return isTalk ? rest : text;
}

const HEADING =
  /^[ \t]{0,3}(?:#{1,6}[ \t]+.+$|\*\*(?:[A-F]\. [^*\n]+|(?:서론|결론|(?:설교 )?요약|Introduction|Conclusion|(?:Sermon )?Summary)(?:: | \()[^*\n]+|Summary of the Sermon|적용|본문 설명|Application|Text Explanation|(?:시작|마침|개회) 기도문?|(?:Opening|Closing) [Pp]rayer):?\*\*:?$(?![\s\S]*\n\*\*[^*\n]+\*\*:?$)|(?:(?:설교 )?요약|(?:Sermon )?Summary): [^*\n]*[\p{L}\p{N})](?<![다요까라자])(?=\n[ \t]*\n)|(?:\*\*)?(?:\[(?:서론|본론|결론|(?:수정된?|다시 쓴) 원고|수정본|(?:설교 )?요약|Introduction|Body|Conclusion|Revised (?:manuscript|version))\]|서론|본론|결론|(?:수정된?|다시 쓴) 원고|수정본|(?:설교 )?요약|Introduction|Body|Conclusion|Revised (?:manuscript|version)|(?:Sermon )?Summary)(?::\*\*|\*\*(?![가-힣]| [a-z]):?|:|$))/gmu;

const NAME_OF_PART =
  /^[^\p{L}]*(?:서론|본론|결론|(?:수정된?|다시 쓴) 원고|수정본|Introduction|Body|Conclusion|Revised (?:manuscript|version))[^\p{L}]*$/iu;

/** It stands above the names of the parts. */
const NAME_OF_WHOLE = /(?:수정된?|다시 쓴) 원고|수정본|Revised (?:manuscript|version)/i;

/**
 * The page has a heading for each text of its own. Where a text has several, they are its outline, and stay, but for the
 * name of the one part that the text is. In a part of an answer "서론: 3분, 본론: 14분" is told about a sermon.
 */
function withoutOwnHeading(text: string, isWhole: boolean): string {
  const [heading, ...others] = text.matchAll(HEADING);
  const isName = ([words]: readonly string[]) => NAME_OF_PART.test(words ?? '');
  const isOutline = others.some(isName) && !NAME_OF_WHOLE.test(heading?.[0] ?? '');
  if (!heading || (others.length && (!isName(heading) || isOutline))) return text;
  const above = `${text
    .slice(0, heading.index)
    .replace(/[-*_]{3,}\s*$/, '')
    .trim()}\n\n`;
  const before = GREETINGS.reduce((rest, greeting) => rest.replace(greeting, ''), above);
  const after = text.slice(heading.index + heading[0].length);
  if (!isWhole && /^[ \t]*\S/.test(after)) return text;
  return before.trim() || !after.trim() ? text : after;
}

/** "Great question! Let me write that for you.", above a line that parts it from the text. */
const TALK_ABOVE_LINE =
  /^(?:(?:네|예|물론입니다|물론이죠|알겠습니다|좋습니다|Sure|Certainly|Of course|Absolutely|Okay)[,.!]|좋은 질문|Great question)[^\n]{0,160}\n\s*(?:-{3,}|\*{3,}|_{3,})[ \t]*\n/i;

/** A picture can't be read aloud. */
const PICTURES =
  /(?:\p{Emoji_Presentation}|\p{Extended_Pictographic}\ufe0f)(?:\u200d|\ufe0f|\p{Emoji_Modifier}|\p{Extended_Pictographic})*[ \t]?/gu;
const TABLE_RULE = /^[ \t]*\|?(?:[ \t]*:?-{2,}:?[ \t]*\|)+(?:[ \t]*:?-{2,}:?)?[ \t]*\n?/gm;

/** Words that are struck out, in a line: "안녕하세요~~" strikes nothing. */
const STRUCK_OUT = /(?<!\S)~~(?=[^\s~]).*?(?<=[^\s~])~~(?!\S)[ \t]?/g;

/** A last line as below a post: "#설교 #은혜". */
const HASHTAGS = /\n\s*(?:#\p{L}[\p{L}\p{N}_]*\s*){2,}$/u;

/** "[1]" behind a word, where no line of the text says what it stands for. */
const SOURCE_MARK = /(?<=[\p{L}\p{N}\p{P}])(?:[ \t](?=\[[^\]]*\](?:[\s\p{P}]|$)))?(?:\[\d{1,2}(?:, ?\d{1,2})*\])+/gu;
function withoutSourceMarks(text: string): string {
  const marked = text.replace(/\[\^(?=\d{1,2}\])/g, '[');
  return /^[ \t]*\[\d{1,2}\]/m.test(marked) ? marked : marked.replace(SOURCE_MARK, '');
}

/** Models that learned Chinese first set its wide signs between Korean words, too: "사랑，은혜。" */
const withNarrowSigns = (text: string): string =>
  text
    .replace(/[！，．：；？。、](?=\p{L})/gu, '$& ')
    .replace(/[！，．：；？（）]/g, (sign) => sign.normalize('NFKC'))
    .replace(/【(\D[^】\n]*)】/g, '[$1]')
    .replaceAll('。', '.')
    .replaceAll('、', ',');

const cellsOf = (row: string): string =>
  row
    .split('|')
    .map((cell) => cell.trim())
    .filter(Boolean)
    .join(', ');

/** What a model wrote, without the marks around it; what its Markdown means is still to be read. */
function proseOfAnswer(answer: string): string {
  const whole = withNarrowSigns(answer)
    .replace(/<\/?text>/gi, '')
    .trim();
  // A prompt sets texts between such marks, and some models close what they never opened.
  const given = /^(```|""")(?:[a-z]*[ \t]*\n)?(.*?)(?:\1)?$/is.exec(whole)?.[2] ?? whole.replace(/\n"""$/, '');
  const prose = given
    .trim()
    .replace(TALK_ABOVE_LINE, '')
    .replace(TABLE_RULE, '')
    .replace(/^[ \t]*\|.*\|[ \t]*$/gm, cellsOf)
    .replace(/!\[[^\]\n]*\]\([^)\s]*\)|<!--.*?-->|【\d[^】\n]*†[^】\n]*】|\\(?=[*#_`.()[\]>~+-])/gs, '')
    .replace(/^([ \t]*)[■□☐☑▶▷►◆◇★☆✓✔]\ufe0f?[ \t]+/gm, '$1')
    .replace(/\[([^\]\n]+)\]\(https?:[^)\s]+\)/g, '$1')
    .replace(STRUCK_OUT, '')
    .replace(HASHTAGS, '')
    .replace(PICTURES, '');
  return withoutSourceMarks(prose);
}

/** Plain text for a page: what Markdown means, without its signs, and without talk. */
export function cleanAnswer(answer: string, isWhole = true): string {
  const asked = textWithin(answer);
  const told = aiAnswerToPlainText(withoutOwnHeading(proseOfAnswer(asked ?? answer), isWhole));
  const text = asked === null ? withoutTalk(told, isWhole) : told.replace(LENGTH_AT_END, '');
  // A whole text needs no marks around it, nor does what a model hands over: a line by itself may quote somebody.
  const plain = text.includes('\n') || text !== told ? text.replace(/^"([^"]+)"$/, '$1') : text;
  if (plain.includes('\n')) return plain;
  // One line is no list, and a title needs no marks either.
  return plain
    .replace(/^• /, '')
    .replace(/^(?:(?:설교 )?제목|(?:Sermon )?Title): (?=[^:]*[^:.]$)/, '')
    .replace(/^["“]([^"“”.,!?]{1,30})["”]$/, '$1');
}

const lettersOf = (line: string): string => line.replace(/[^\p{L}\p{N}]/gu, '');

/** "[수정된 설교 원고]", "설교 원고 (수정본)", "Revised Sermon Manuscript": a line of nothing but these words. */
const NAME_OF_VERSION =
  /^(?:[^\p{L}\n]*(?:최종|수정[된한본]?|다시 쓴|설교문?|원고|전문|입니다|final|revised|sermon|manuscript|version))+[^\p{L}\n]*\n/iu;

/** A new version of a manuscript. Its headings and its last words may sound like a model's, and are the sermon's. */
function cleanVersion(answer: string, manuscript: string): string {
  const whole = aiAnswerToPlainText(proseOfAnswer(answer));
  const text = withoutTalk(whole, false);
  const at = whole.indexOf(text);
  const own = ['', ...manuscript.split('\n').map(lettersOf)];
  // A heading is a line; a sentence may have stood within one.
  const isOwn = (words: string) => own.some((line) => line === words || (words.length > 9 && line.includes(words)));
  const ownLines = (lines: string) =>
    lines
      .split('\n')
      .filter((line) => isOwn(lettersOf(line)))
      .join('\n');
  return `${ownLines(whole.slice(0, at))}${text}${ownLines(whole.slice(at + text.length))}`
    .trim()
    .replace(NAME_OF_VERSION, (name) => (isOwn(lettersOf(name)) ? name : ''))
    .trim();
}

/** A story is asked for below "[예화]". Models name it there, and write such a line above the other texts too: "[적용]". */
const NAMED_STORY = /^\[(예화|Illustration)(?:\]:[ \t]*|:[ \t]*([^[\]\n]+)\])/i;
/** Below that mark, or in its place, a story needs no other. */
const OTHER_STORY_NAME =
  /^(\[(?:예화|Illustration)\]\s*)?(?:\[(?:이야기|(?:The )?Story)\]:?|(?:이야기|(?:The )?Story|제목|Title):)\s+(?=\S)/i;
const LABEL = /^(?:\[(?!(?:예화|Illustration)\])([^[\]\n]{2,60})\]:?|([^\n:[]{2,60})(?::|(?=\n)))\s+(?=\S)/i;

/**
 * The page names each field itself: "Big idea: …" in `big_idea`, and "Hook" or "[Opening question]" above the text of
 * "A. Hook (Opening)".
 */
export function withoutOwnName(field: string, given: string): string {
  const named = given.replace(NAMED_STORY, '[$1] $2');
  const text = /예화|illustration|narrative/i.test(field) ? named.replace(OTHER_STORY_NAME, '$1') : named;
  const [start = '', inBrackets, label = inBrackets ?? ''] = LABEL.exec(text) ?? [];
  const name = field.replace(/^[A-F]\. /, '');
  const words = name.split(/[\s()]+/).filter(({ length }) => length > 1);
  // What a name means, whatever else it says.
  const meanings = [
    field === 'summary' && '요약',
    name.startsWith('Application') && '적용',
    name.includes('메시지') && '핵심 메시지',
    name.startsWith('Theology') && '신학적 의미',
    name.startsWith('Theology') && 'Theological insight',
  ].filter((meaning) => meaning !== false);
  const names = [field, name, ...words, ...name.split(/[()]/), ...meanings].map(plainName).filter(Boolean);
  // "[본문의 요구]" and "[신학적 의미]". Where several begin so, they part the text.
  const inLabel = inBrackets?.split(' ') ?? [];
  const isPartOfName =
    inLabel.length < 3 &&
    !text.slice(start.length).includes('[') &&
    inLabel.some((each) => words.includes(each.replace(/(?<=[가-힣]{2})[적의]$/, '')));
  // "II. 값을 치른 사랑 / C. Demand (요구)", as a prompt calls it, "The Demand" and "Text (vv. 1–4)".
  const called = label.replace(/^(?:.* \/ )?(?:[A-F]\. )?(?:The )?/, '').replace(/ ?\([^()]*\d[^()]*\)$/, '');
  const isName = isPartOfName || names.includes(plainName(called));
  return isName ? text.slice(start.length) : text;
}

/** The page numbers a list itself: "1. …", "2. …" in the same field of all its items. */
function withoutPlaces(items: unknown[]): unknown[] {
  const isNumbered = (name: string) =>
    items.every((item, at) => String(fieldsOf(item)[name]).startsWith(`${at + 1}. `));
  const numbered = items.length > 1 ? Object.keys(fieldsOf(items[0])).filter(isNumbered) : [];
  return numbered.reduce(
    (list, name) => list.map(fieldsOf).map((item) => ({ ...item, [name]: String(item[name]).replace(/^\d+\. /, '') })),
    items,
  );
}

/** `manuscript`: what the answer is a new version of. */
export function cleanAnswerDeep(value: unknown, manuscript = ''): unknown {
  if (typeof value === 'string') return manuscript ? cleanVersion(value, manuscript) : cleanAnswer(value, false);
  if (Array.isArray(value)) return withoutPlaces(value.map((item) => cleanAnswerDeep(item, manuscript)));
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => {
      const clean = cleanAnswerDeep(field, manuscript);
      return [name, typeof clean === 'string' ? withoutOwnName(name, clean) : clean];
    }),
  );
}
