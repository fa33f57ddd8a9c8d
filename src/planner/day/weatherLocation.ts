import { isPlainObject, jsonReader, storedValue } from '../../platform';
import type { AddressResult } from './placeSearch';

interface Coordinates {
  lat: number;
  lon: number;
}
export type WeatherLocation = { mode: 'auto' } | ({ mode: 'church'; label: string } & Coordinates);

export const isInKorea = (lat: unknown, lon: unknown): boolean =>
  typeof lat === 'number' && typeof lon === 'number' && lat >= 33 && lat <= 39 && lon >= 124 && lon <= 132;

export const roundCoordinate = (degrees: number): number => Math.round(degrees * 100) / 100;

const coordinatesOf = (value: unknown): Coordinates | undefined =>
  isPlainObject(value) && isInKorea(value.lat, value.lon)
    ? { lat: Number(value.lat), lon: Number(value.lon) }
    : undefined;

const readChurch = jsonReader((value): WeatherLocation | undefined => {
  const at = coordinatesOf(value);
  if (!at || !isPlainObject(value) || value.mode !== 'church') return undefined;
  return { mode: 'church', label: typeof value.label === 'string' ? value.label.slice(0, 40) : '', ...at };
});

export const parseWeatherLocation = (text: string | null): WeatherLocation =>
  readChurch(text ?? '') ?? { mode: 'auto' };

const stored = <T>(key: string, read: (text: string) => T | undefined) =>
  storedValue<T | null>({ key, read, write: JSON.stringify, fallback: null });
const chosen = stored('hv.weather.location', parseWeatherLocation);
const lastChurch = stored('hv.weather.lastChurch', readChurch);
const lastCoords = stored('hv.weather.lastCoords', jsonReader(coordinatesOf));

export const readWeatherLocation = (): WeatherLocation => chosen.get() ?? { mode: 'auto' };
export const readLastChurchLocation = lastChurch.get;
export const readLastCoords = lastCoords.get;

export function writeWeatherLocation(location: WeatherLocation): void {
  chosen.set(location);
  if (location.mode === 'church') lastChurch.set(location);
}

/** May bring up the browser's question. */
export const getDevicePosition = (): Promise<Coordinates | null> =>
  new Promise<Coordinates>((done, fail) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => done({ lat: roundCoordinate(coords.latitude), lon: roundCoordinate(coords.longitude) }),
      fail,
      { enableHighAccuracy: false, timeout: 10_000, maximumAge: 30 * 60_000 },
    ),
  ).catch(() => null);

/** Where in Korea the device is, or was last. Unless `mayAsk`, only a permission that is already granted is used. */
export async function locateDevice({ mayAsk = false } = {}): Promise<Coordinates | null> {
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => null);
  const position = coordinatesOf(mayAsk || permission?.state === 'granted' ? await getDevicePosition() : null);
  if (position) lastCoords.set(position);
  return position ?? readLastCoords();
}

export const churchAreaLabel = ({
  roadAddress,
  jibunAddress,
}: Pick<AddressResult, 'roadAddress' | 'jibunAddress'>): string =>
  (roadAddress || jibunAddress).trim().split(/\s+/).slice(0, 2).join(' ').slice(0, 30);
