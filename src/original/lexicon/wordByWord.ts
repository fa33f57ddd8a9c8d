import { SYNOPSIS_MARKER, segmentStrongsEntryText } from './entryText';

// The last resort where no source has a word in Korean. A "~" marks a particle.
const ENGLISH_GLOSS_WORDS = new Map(
  `the 그, a 한, an 한, and 그리고, of ~의, to ~에게, in ~안에,
  on ~위에, at ~에서, for ~을 위해, with ~와 함께, from ~로부터, by ~에 의해, as ~처럼,
  not 아니, all 모든, one 하나, god 하나님, lord 주, son 아들, man 사람,
  men 사람들, woman 여자, people 백성, king 왕, house 집, day 날, life 생명,
  death 죽음, sin 죄, word 말씀, book 책, law 율법, spirit 영, holy 거룩한,
  love 사랑, faith 믿음, hope 소망, peace 평화, truth 진리, light 빛, darkness 어둠,
  heaven 하늘, earth 땅, water 물, blood 피, heart 마음, hand 손, eye 눈,
  mouth 입, voice 음성, name 이름, father 아버지, mother 어머니, brother 형제, child 아이,
  children 자녀, servant 종, prophet 선지자, priest 제사장, angel 천사, world 세상, city 성,
  land 땅, israel 이스라엘, jerusalem 예루살렘, david 다윗, jesus 예수, christ 그리스도, beginning 처음,
  end 끝, good 선, evil 악, righteous 의로운, wicked 악한, great 큰, new 새,
  old 옛, first 첫째, last 마지막, many 많은, mercy 긍휼, grace 은혜, glory 영광,
  power 능력, wisdom 지혜, joy 기쁨, bread 빵, wine 포도주, temple 성전, covenant 언약,
  blessing 축복, salvation 구원, forgiveness 용서, repentance 회개, cross 십자가, resurrection 부활, gospel 복음,
  church 교회, apostle 사도, disciple 제자, shepherd 목자, lamb 양, seed 씨, tree 나무,
  stone 돌, rock 반석, time 때, night 밤, morning 아침, sea 바다, river 강,
  mountain 산, wilderness 광야, nation 나라, nations 나라들, gentiles 이방인들, jews 유대인들, abraham 아브라함,
  moses 모세, peter 베드로, paul 바울, john 요한, mary 마리아, genealogy 계보, alpha 알파,
  aaron 아론`
    .split(/,\s+/)
    .map((pair) => [pair.slice(0, pair.indexOf(' ')), pair.slice(pair.indexOf(' ') + 1)]),
);

/** Replaces the words that it knows and keeps their order. The "to" of a verb is left out. */
export function translateGlossToKorean(text: string): string {
  const [, implied, rest = ''] = /^\[([^\]]*)\](.*)$/s.exec(text.trim()) ?? [];
  if (implied !== undefined) {
    const inBrackets = translateGlossToKorean(implied).replace(/~의$/, '').trim() || '그';
    return `[${inBrackets}] ${translateGlossToKorean(rest)}`.trim();
  }
  return text
    .trim()
    .replace(/^to\s+/i, '')
    .replace(/[.,;:!?]/g, ' $& ')
    .split(/\s+/)
    .map((word) => ENGLISH_GLOSS_WORDS.get(word.toLowerCase()) ?? word)
    .join(' ')
    .replace(/ (?=[.,;:!?])/g, '')
    .trim();
}

/** Keeps the markers, so that the result can be laid out like the English text. */
export const translateDefinitionToKorean = (text: string): string =>
  segmentStrongsEntryText(text)
    .map((segment) => {
      const korean = translateGlossToKorean(segment.text.replace(SYNOPSIS_MARKER, ''));
      if (segment.kind === 'section') return `__${segment.num}. ${korean}`;
      if (segment.kind === 'sub') return `__(${segment.label}) ${korean}`;
      if (segment.kind === 'synopsis') return `SYN: ${korean}`;
      return segment.kind === 'attribution' ? segment.text : korean;
    })
    .join('\n');
