import { Refusal, type Routes } from '../calls';
import { fieldsOf, type LookupSetting, lookupSource } from './lookups';

/** From and to which WMO weather code. */
const PRECIPITATION = [
  [51, 57, '빗방울'],
  [61, 67, '비'],
  [71, 75, '눈'],
  [77, 77, '눈날림'],
  [80, 82, '소나기'],
  [85, 86, '눈'],
  [95, 99, '소나기'],
] as const;

const numberOf = (value: unknown) => (typeof value === 'number' ? value : null);
const numberAt = (list: unknown, index: number) => numberOf(Array.isArray(list) ? list[index] : null);

function condition(code: number | null) {
  if (code === null) return { sky: '', pty: '' };
  const pty = PRECIPITATION.find(([from, to]) => code >= from && code <= to)?.[2] ?? '없음';
  return { sky: code <= 1 ? '맑음' : code === 2 ? '구름많음' : '흐림', pty };
}

/** Open-Meteo's times are those of Seoul, "2026-03-06T09:00", so they compare as texts. */
function readForecast(answer: Record<string, unknown>) {
  const [current, hourly, daily] = [fieldsOf(answer.current), fieldsOf(answer.hourly), fieldsOf(answer.daily)];
  const temp = numberOf(current.temperature_2m);
  const baseTime = current.time;
  if (temp === null || typeof baseTime !== 'string') return null;
  const hours = (Array.isArray(hourly.time) ? hourly.time : []).map((time, index) => ({ time: String(time), index }));
  return {
    now: {
      temp,
      ...condition(numberOf(current.weather_code)),
      humidity: numberOf(current.relative_humidity_2m),
      rain1h: numberOf(current.precipitation),
    },
    today: {
      min: numberAt(daily.temperature_2m_min, 0),
      max: numberAt(daily.temperature_2m_max, 0),
      pop: numberAt(daily.precipitation_probability_max, 0),
    },
    hourly: hours
      .filter(({ time }) => time > baseTime)
      .slice(0, 12)
      .map(({ time, index }) => ({
        time: time.slice(11, 16).replace(':', ''),
        temp: numberAt(hourly.temperature_2m, index),
        ...condition(numberAt(hourly.weather_code, index)),
        pop: numberAt(hourly.precipitation_probability, index),
      })),
    baseTime,
    fetchedAt: new Date().toISOString(),
  };
}

export function weatherRoutes(setting: LookupSetting): Routes {
  const ask = lookupSource(setting, 'weather', readForecast);
  return {
    'GET weather/now'({ query }) {
      const [lat, lon] = [Number(query.get('lat')), Number(query.get('lon'))];
      if (!(lat >= 33 && lat <= 39 && lon >= 124 && lon <= 132))
        throw new Refusal(422, 'VALIDATION_ERROR', '국내 날씨만 알 수 있습니다.', 'Weather is for Korea only.');
      return ask({
        latitude: String(lat),
        longitude: String(lon),
        timezone: 'Asia/Seoul',
        forecast_days: '2',
        current: 'temperature_2m,relative_humidity_2m,precipitation,weather_code',
        hourly: 'temperature_2m,weather_code,precipitation_probability',
        daily: 'temperature_2m_min,temperature_2m_max,precipitation_probability_max',
      });
    },
  };
}
