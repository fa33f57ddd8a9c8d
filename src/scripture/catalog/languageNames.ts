/** A line for each group: what the codes share, then the codes. */
const byCode = (table: string) =>
  new Map(
    table
      .trim()
      .split('\n')
      .flatMap((line) => {
        const [value = '', codes = ''] = line.split(':');
        return codes
          .trim()
          .split(' ')
          .map((code): [string, string] => [code, value.trim()]);
      }),
  );

const NATIVE_LANGUAGE_NAMES = byCode(`
한국어: ko kor
中文: zh
中文(普通话): cmn
日本語: ja jpn
العربية: ar arb
हिन्दी: hi hin
Tiếng Việt: vi vie
ไทย: th tha
Русский: ru rus
Українська: uk ukr
עברית: he heb hbo
Ελληνικά: el ell
Български: bg bul
Српски: sr srp
`);

/** Languages that browsers have no name for. */
const RARE_LANGUAGE_NAMES_EN = byCode(`
South Azerbaijani: azb
Baatonum: bba
Beami: beo
Boko (Benin): bqc
Chuj: cac
Eastern Khumi Chin: cek
Thaiphum Chin: cth
San Blas Kuna: cuk
Lukpa: dop
Dawro: dwr
Ewe: ewe
Borana-Arsi-Guji Oromo: gax
Gamo: gmv
Gofa: gof
Guajajára: gub
Mbyá Guaraní: gun
Huichol: hch
Matu Chin: hlt
Chhattisgarhi: hne
Huli: hui
Kamano: kbq
Kilivila: kij
Kapingamarangi: kpg
Kuanua: ksd
Luo: luo
Male (Ethiopia): mdy
Motu: meu
Kituba (Congo): mkw
Dadibi: mps
Aruamu: msy
Central Huasteca Nahuatl: nch
Eastern Huasteca Nahuatl: nhe
Western Huasteca Nahuatl: nhw
Huallaga Huánuco Quechua: qub
Carpathian Romani: rmc
Kriol: rop
Shi: shr
Sunwar: suz
Ditammari: tbz
Tandroy-Mahafaly Malagasy: tdx
Toma: tod
Yalunka: yal
`);

const DEFAULT_COUNTRY_BY_LANGUAGE = byCode(`
US: en eng
KR: ko kor
CN: zh cmn
JP: ja jpn
RU: ru rus
ES: es spa
FR: fr fra
DE: de deu
BR: pt por gub
SA: ar arb
IN: hi hin as asm ben gu guj kn kan ml mal mr mar or ori pa pan ta tam te tel hne
BD: bn
PK: ur urd
VN: vi vie
TH: th tha
ID: id ind beo
IT: it ita
NL: nl nld
PL: pl pol
CZ: cs ces
HU: hu hun
RO: ro ron
UA: uk ukr
BY: be bel
RS: sr srp
HR: hr hrv
SE: sv swe
FI: fi fin
DK: da dan
NO: no nor
TR: tr tur
IL: he heb hbo
GR: el ell gr grc
VA: la lat
PH: tl tgl
KE: sw swa luo
MM: my mya cek cth hlt
BG: bg bul
AZ: az azb
IR: fa fas pes
ET: am amh om orm gax dwr gmv gof mdy
NG: ha hau yo yor ig ibo
SO: so som
NP: ne nep suz
LK: si sin
KH: km khm
LA: lo lao
MY: ms msa
ZA: zu zul xh xho af afr
ZW: sn sna
MW: ny nya
LS: st sot
BW: tn tsn
GH: ee ewe ak aka tw twi
UG: lg lug
RW: rw kin
BI: rn run
MG: mg mlg tdx
PE: qu que qub
PY: gn grn gun
BO: ay aym
HT: ht hat
CW: pap
GT: cac
PA: cuk
MX: hch nch nhe nhw
BJ: bba dop tbz bqc
GN: tod yal
CD: mkw shr
PG: meu mps msy hui kbq kij ksd
FM: kpg
SK: rmc
AU: rop
CA: ac
GB: bb
`);

const SPEECH_LOCALES = byCode(`
ko-KR: ko kor
en-US: en eng
he-IL: he heb hbo
el-GR: gr grc ell el gre
es-ES: es spa
fr-FR: fr fra
de-DE: de deu
pt-BR: pt por
ar-SA: ar arb
zh-CN: zh cmn
ja-JP: ja jpn
ru-RU: ru rus
vi-VN: vi vie
th-TH: th tha
id-ID: id ind
it-IT: it ita
nl-NL: nl nld
`);

const TWO_LETTER_CODES = byCode(`
ko: kor
en: eng
he: heb hbo
el: grc gre ell
es: spa
fr: fra
de: deu
pt: por
ar: arb
zh: cmn
ja: jpn
`);

const RTL_LANGUAGE_CODES = new Set('ar ara arb azb ckb fa fas pes he heb hbo ur urd'.split(' '));
const SPEECH_SLOTS = byCode(`
ko: ko kor
he: he heb hbo
gr: gr grc gre el ell
`);

const lower = (code: string) => code.trim().toLowerCase();
/** "ko" of "ko-KR": a test on the first letters would take Konkani (kok) for Korean. */
export const primarySubtag = (code: string) => lower(code).split(/[-_]/)[0] ?? '';

/** Formatters are costly to make: one for each locale serves the whole run. */
function forEachLocale<Formatter>(make: (locale: string) => Formatter) {
  const made = new Map<string, Formatter>();
  return (locale: string): Formatter => {
    let formatter = made.get(locale);
    if (!formatter) {
      formatter = make(locale);
      made.set(locale, formatter);
    }
    return formatter;
  };
}

const languageNames = forEachLocale((locale) => new Intl.DisplayNames(locale, { type: 'language', fallback: 'none' }));
const regionNames = forEachLocale((locale) => new Intl.DisplayNames(locale, { type: 'region', fallback: 'none' }));
const comparers = forEachLocale((locale) => new Intl.Collator(locale, { sensitivity: 'base', numeric: true }).compare);

const displayLocaleFor = (locale: string) => (/^ko/i.test(locale) ? 'ko' : 'en');

function nameIn(names: Intl.DisplayNames, code: string): string | undefined {
  try {
    return names.of(code);
  } catch {
    return undefined; // codes such as xx_yy, which modules of other programs carry
  }
}

export function languageDisplayName(code: string, uiLocale: string): string {
  const locale = displayLocaleFor(uiLocale);
  if (!code) return locale === 'ko' ? '기타' : 'Other';
  const key = code.toLowerCase();
  return (
    nameIn(languageNames(locale), key) ??
    NATIVE_LANGUAGE_NAMES.get(key) ??
    RARE_LANGUAGE_NAMES_EN.get(key) ??
    nameIn(languageNames('en'), key) ??
    code.toUpperCase()
  );
}

export const regionDisplayName = (code: string, uiLocale: string): string =>
  code && (nameIn(regionNames(displayLocaleFor(uiLocale)), code.toUpperCase()) ?? code.toUpperCase());

export const defaultCountryForLanguage = (code: string): string | undefined =>
  DEFAULT_COUNTRY_BY_LANGUAGE.get(code.toLowerCase()) ??
  DEFAULT_COUNTRY_BY_LANGUAGE.get(code.toLowerCase().slice(0, 3));

export const isRtlLanguage = (code: string): boolean => RTL_LANGUAGE_CODES.has(primarySubtag(code));

export type SpeechLanguageSlot = 'ko' | 'he' | 'gr' | 'en';

export function speechLanguageSlot(code: string): SpeechLanguageSlot {
  const slot = SPEECH_SLOTS.get(primarySubtag(code));
  return slot === 'ko' || slot === 'he' || slot === 'gr' ? slot : 'en';
}

export const toTwoLetterLanguageCode = (code: string): string =>
  TWO_LETTER_CODES.get(lower(code)) ?? lower(code).slice(0, 2);

export function speechLocaleTag(code: string): string {
  const known = SPEECH_LOCALES.get(lower(code));
  if (known) return known;
  const short = toTwoLetterLanguageCode(code);
  if (short.length < 2) return 'en-US';
  const country = defaultCountryForLanguage(lower(code)) ?? defaultCountryForLanguage(short);
  return `${short}-${country ?? short.toUpperCase()}`;
}

/** Orders labels without regard to case and accents, "2" before "10". */
export const compareLabels = (a: string, b: string, locale = 'ko'): number => comparers(locale)(a, b);
