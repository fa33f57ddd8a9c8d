import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

const feature = (properties: object, coordinates = [127.13, 37.55]) => ({ geometry: { coordinates }, properties });
const seoul = { countrycode: 'KR', state: '서울특별시', city: '서울특별시', district: '강동구', street: '구천면로' };

const PLACES = {
  features: [
    feature({ ...seoul, name: '은혜교회', housenumber: '452', postcode: '05266' }),
    feature({ countrycode: 'JP', name: '은혜교회 후쿠오카', street: '天神', postcode: '81000' }, [130.4, 33.6]),
    feature({ countrycode: 'KR', name: '은혜수양관' }),
    ...Array.from({ length: 22 }, (_, at) => feature({ ...seoul, housenumber: String(at + 1), postcode: '05200' })),
  ],
};

const hours = Array.from({ length: 48 }, (_, at) => at);
const FORECAST = {
  current: {
    time: '2026-03-06T08:15',
    temperature_2m: 6.6,
    relative_humidity_2m: 40,
    precipitation: 0,
    weather_code: 2,
  },
  hourly: {
    time: hours.map((at) => `2026-03-0${at < 24 ? 6 : 7}T${String(at % 24).padStart(2, '0')}:00`),
    temperature_2m: hours,
    weather_code: hours.map((at) => (at === 9 ? 61 : 0)),
    precipitation_probability: hours.map(() => 10),
  },
  daily: { temperature_2m_min: [1, 2], temperature_2m_max: [11, 12], precipitation_probability_max: [30, 0] },
};

/** Stands for the public sources of places and weather, on this computer. */
export async function startLookupStandIn() {
  const asked: URL[] = [];
  const server = createServer((request, response) => {
    const url = new URL(request.url ?? '', 'http://localhost');
    asked.push(url);
    response.end(JSON.stringify(url.pathname === '/places' ? PLACES : FORECAST));
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return {
    sources: { places: `${origin}/places`, weather: `${origin}/weather` },
    asked,
    stop() {
      server.close();
      server.closeAllConnections();
    },
  };
}
