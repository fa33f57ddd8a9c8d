import { weatherTexts } from '../../i18n';
import { isPlainObject, jsonReader, pickTexts, storedValue } from '../../platform';
import { finiteOrNull, type LookupOptions, lookUp } from './lookup';
import { roundCoordinate } from './weatherLocation';

const WEATHER_NOW_CACHE_MAX_AGE_MS = 3 * 3_600_000;
const SEOUL = [37.57, 126.98] as const;

const word = (value: unknown) => (typeof value === 'string' ? value.slice(0, 20) : '');
const conditionOf = ({ sky, pty }: Record<string, unknown>) => ({ sky: word(sky), pty: word(pty) });

function normalizeWeatherNow(answer: unknown) {
  if (!isPlainObject(answer)) return null;
  const { now, today, hourly, grid } = answer;
  if (!isPlainObject(now) || !isPlainObject(today)) return null;
  const temp = finiteOrNull(now.temp);
  if (temp === null) return null;
  const { nx, ny } = isPlainObject(grid) ? grid : {};
  return {
    grid: { nx: finiteOrNull(nx) ?? 0, ny: finiteOrNull(ny) ?? 0 },
    now: { temp, ...conditionOf(now), humidity: finiteOrNull(now.humidity), rain1h: finiteOrNull(now.rain1h) },
    today: { min: finiteOrNull(today.min), max: finiteOrNull(today.max), pop: finiteOrNull(today.pop) },
    hourly: (Array.isArray(hourly) ? hourly : [])
      .slice(0, 12)
      .filter(isPlainObject)
      .map((hour) => ({
        time: word(hour.time),
        temp: finiteOrNull(hour.temp),
        ...conditionOf(hour),
        pop: finiteOrNull(hour.pop),
      })),
    baseTime: word(answer.baseTime),
    fetchedAt: word(answer.fetchedAt),
  };
}

export type WeatherNow = NonNullable<ReturnType<typeof normalizeWeatherNow>>;
export type WeatherLookupResult = { status: 'ok'; data: WeatherNow } | { status: 'unconfigured' | 'error' };

export async function fetchCurrentWeather(
  lat: number,
  lon: number,
  options: LookupOptions = {},
): Promise<WeatherLookupResult> {
  const answer = await lookUp('weather/now', { lat: roundCoordinate(lat), lon: roundCoordinate(lon) }, options).catch(
    () => null,
  );
  const data = normalizeWeatherNow(answer?.body);
  return data ? { status: 'ok', data } : { status: answer?.status === 503 ? 'unconfigured' : 'error' };
}

let hasAnswered = false;

/** Without a service that answers, the user isn't asked for a place. */
export async function probeWeatherService(options: LookupOptions = {}): Promise<boolean> {
  if (!hasAnswered && (await fetchCurrentWeather(...SEOUL, options)).status === 'ok') hasAnswered = true;
  return hasAnswered;
}

const nowCache = storedValue<{ savedAt: number; sky: string; pty: string; temp: number | null } | null>({
  key: 'hv.weather.nowCache',
  read: jsonReader((value) =>
    isPlainObject(value) && typeof value.savedAt === 'number' && typeof value.sky === 'string'
      ? { savedAt: value.savedAt, ...conditionOf(value), temp: finiteOrNull(value.temp) }
      : undefined,
  ),
  write: JSON.stringify,
  fallback: null,
});

export const writeWeatherNowCache = ({ sky, pty, temp }: WeatherNow['now']) =>
  nowCache.set({ savedAt: Date.now(), sky, pty, temp });

export function readWeatherNowCache(maxAgeMs = WEATHER_NOW_CACHE_MAX_AGE_MS, now = Date.now()) {
  const cached = nowCache.get();
  return cached && now - cached.savedAt <= maxAgeMs ? { sky: cached.sky, pty: cached.pty, temp: cached.temp } : null;
}

export const weatherConditionText = (sky: string, pty: string): string => (pty && pty !== '없음' ? pty : sky);

export function weatherConditionLabel(sky: string, pty: string): string {
  const words = new Map<string, string>(Object.entries(pickTexts(weatherTexts).conditions));
  const text = weatherConditionText(sky, pty);
  return words.get(text) ?? text;
}

export function weatherIconKind(sky: string, pty: string) {
  if (pty === '비' || pty === '소나기') return 'rain';
  if (pty === '빗방울') return 'drizzle';
  if (['눈', '비/눈', '빗방울눈날림', '눈날림'].includes(pty)) return 'snow';
  return sky === '흐림' ? 'cloud' : sky === '구름많음' ? 'cloud-sun' : 'sun';
}

export const formatTemperature = (degrees: number | null): string =>
  degrees === null ? '–' : `${Math.round(degrees)}°`;
