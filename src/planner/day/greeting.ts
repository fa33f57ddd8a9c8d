import { greetingTexts } from '../../i18n';
import {
  type AppLocale,
  collapseSpaces,
  fillTextPlaceholders,
  isPlainObject,
  jsonReader,
  storedValue,
} from '../../platform';
import { churchDayLabel } from '../../platform/days';
import { GREETING_TEMPLATES, type GreetingTemplate } from './greetingTemplates';
import { VERSES_OF_THE_DAY, type VerseOfDay } from './verseOfDay';
import { readWeatherNowCache, weatherConditionText } from './weather';

const GREETING_RECENT_LIMIT = 20;
const HOT_DAY_MIN_TEMP_C = 28;
const COLD_DAY_MAX_TEMP_C = 0;

type WeatherKind = 'clear' | 'rain' | 'snow' | 'cloudy';

export interface GreetingContext {
  hour: number;
  /** 0 is Sunday. */
  weekday: number;
  lang: AppLocale;
  name: string | null;
  weather: { kind: WeatherKind; tempC: number } | null;
  churchSeason: string | null;
  stage: string | null;
}

export interface HomeGreetingPick {
  id: string;
  subline: string;
  verseRef: VerseOfDay;
}

export function timeOfDayBand(anyHour: number, lang: AppLocale) {
  const hour = Number.isFinite(anyHour) ? ((Math.floor(anyHour) % 24) + 24) % 24 : 9;
  if (hour < 5 || hour > 21) return 'night';
  if (hour <= 10) return 'morning';
  if (hour <= 13 && lang === 'ko') return 'lunch';
  return hour <= 17 ? 'afternoon' : 'evening';
}

export const timeOfDayGreeting = (hour: number, lang: AppLocale = 'ko'): string =>
  greetingTexts(lang).headline[timeOfDayBand(hour, lang)];

function fitsWeather(wanted: GreetingTemplate['weather'], weather: GreetingContext['weather']): boolean {
  if (wanted === 'any' || !weather) return wanted === 'any';
  if (wanted === 'hot') return weather.tempC >= HOT_DAY_MIN_TEMP_C;
  return wanted === 'cold' ? weather.tempC <= COLD_DAY_MAX_TEMP_C : wanted === weather.kind;
}

const DAY_CLASSES: Readonly<Record<number, string>> = { 0: 'sunday', 1: 'monday', 6: 'saturday' };

export function greetingCandidates(context: GreetingContext): GreetingTemplate[] {
  const known = { weather: context.weather, church: context.churchSeason, stage: context.stage };
  return GREETING_TEMPLATES.filter(
    ({ lang, time, day, weather, needs }) =>
      lang === context.lang &&
      (time === 'any' || time === timeOfDayBand(context.hour, lang)) &&
      (day === 'any' || day === DAY_CLASSES[context.weekday % 7]) &&
      fitsWeather(weather, context.weather) &&
      needs.every((need) => known[need]),
  );
}

export function pickAvoidingRecent<T extends { id: string }>(
  items: readonly T[],
  recent: readonly string[],
  random: () => number,
): T | undefined {
  const lately = recent.slice(-GREETING_RECENT_LIMIT);
  const fresh = items.filter(({ id }) => !lately.includes(id));
  if (fresh.length) return fresh[Math.floor(random() * fresh.length)];
  return items.toSorted((a, b) => lately.lastIndexOf(a.id) - lately.lastIndexOf(b.id))[0];
}

export function fillGreetingTemplate(text: string, { lang, weather, ...context }: GreetingContext): string {
  const t = greetingTexts(lang);
  const name = context.name?.trim() ?? '';
  const filled = fillTextPlaceholders(name ? text : text.replace(/\{name\}, ?/g, ''), {
    name,
    weekday: t.weekdays[context.weekday % 7],
    timeOfDay: t.band[timeOfDayBand(context.hour, lang)],
    weather: weather ? t.weather[weather.kind] : '',
    temp: weather ? `${Math.round(weather.tempC)}${t.degrees}` : '',
    churchSeason: context.churchSeason ?? '',
    stage: context.stage ?? '',
  });
  const line = collapseSpaces(filled);
  return lang === 'en' ? line.replace(/^[a-z]/, (letter) => letter.toUpperCase()) : line;
}

const WEATHER_WORDS: readonly (readonly [WeatherKind, readonly string[]])[] = [
  ['clear', ['맑음']],
  ['cloudy', ['구름많음', '흐림']],
  ['rain', ['비', '소나기', '빗방울']],
  ['snow', ['눈', '비/눈', '빗방울눈날림', '눈날림']],
];

function greetingWeatherFromCondition(date: Date): GreetingContext['weather'] {
  const cached = readWeatherNowCache(undefined, date.getTime());
  if (!cached || cached.temp === null) return null;
  const kind = WEATHER_WORDS.find(([, words]) => words.includes(weatherConditionText(cached.sky, cached.pty)))?.[0];
  return kind ? { kind, tempC: cached.temp } : null;
}

const lastIds = (ids: unknown): string[] =>
  (Array.isArray(ids) ? ids : []).filter((id) => id && typeof id === 'string').slice(-GREETING_RECENT_LIMIT);

const recent = storedValue<{ templates: string[]; verses: string[] }>({
  key: 'halvenmoor.homeGreeting.recent',
  read: jsonReader((value) =>
    isPlainObject(value) ? { templates: lastIds(value.templates), verses: lastIds(value.verses) } : undefined,
  ),
  write: JSON.stringify,
  fallback: { templates: [], verses: [] },
});

export const readGreetingRecent = recent.get;

export function recordGreetingShown(templateId: string, verseId: string): void {
  const { templates, verses } = readGreetingRecent();
  const withId = (ids: string[], id: string) => (ids.at(-1) === id ? ids : lastIds([...ids, id]));
  recent.set({ templates: withId(templates, templateId), verses: withId(verses, verseId) });
}

export function composeHomeGreeting(
  context: GreetingContext,
  random: () => number,
  shown = readGreetingRecent(),
): HomeGreetingPick | null {
  const template = pickAvoidingRecent(greetingCandidates(context), shown.templates, random);
  const verseRef = pickAvoidingRecent(VERSES_OF_THE_DAY, shown.verses, random);
  return template && verseRef
    ? { id: template.id, subline: fillGreetingTemplate(template.text, context), verseRef }
    : null;
}

export function pickHomeGreeting(date: Date, name: string | null, stage: string | null, lang: AppLocale = 'ko') {
  const day = { hour: date.getHours(), weekday: date.getDay(), weather: greetingWeatherFromCondition(date) };
  return composeHomeGreeting(
    { ...day, lang, name, stage, churchSeason: lang === 'ko' ? churchDayLabel(date) : null },
    Math.random,
  );
}
