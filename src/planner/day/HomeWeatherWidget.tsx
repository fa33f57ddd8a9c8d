import './weather.css';
import { Cloud, CloudDrizzle, CloudRain, CloudSnow, CloudSun, MapPin, Sun } from 'lucide-react';
import { useEffect, useState } from 'react';
import { weatherTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useEscape, useTexts } from '../../platform';
import { WeatherLocationPopover } from './WeatherLocationPopover';
import {
  fetchCurrentWeather,
  formatTemperature,
  probeWeatherService,
  type WeatherNow,
  weatherConditionLabel,
  weatherIconKind,
  writeWeatherNowCache,
} from './weather';
import { locateDevice, readWeatherLocation, type WeatherLocation, writeWeatherLocation } from './weatherLocation';

const WEATHER_REFRESH_INTERVAL_MS = 30 * 60_000;
const ICONS = {
  sun: Sun,
  'cloud-sun': CloudSun,
  cloud: Cloud,
  rain: CloudRain,
  drizzle: CloudDrizzle,
  snow: CloudSnow,
};

function WeatherIcon({ sky, pty }: { sky: string; pty: string }) {
  const Icon = ICONS[weatherIconKind(sky, pty)];
  return <Icon size={18} aria-hidden />;
}

type Reading = { weather: WeatherNow; location: WeatherLocation } | 'no-location' | null;

async function readWeather(location: WeatherLocation): Promise<Reading> {
  if (!(await probeWeatherService())) return null;
  const at = location.mode === 'church' ? location : await locateDevice();
  if (!at) return 'no-location';
  const result = await fetchCurrentWeather(at.lat, at.lon);
  return result.status === 'ok' ? { weather: result.data, location } : null;
}

function useReading(location: WeatherLocation, active: boolean): Reading {
  const [reading, setReading] = useState<Reading>(null);
  useEffect(() => {
    if (!active) return;
    let newest = 0;
    async function refresh() {
      const run = ++newest;
      const next = await readWeather(location);
      if (run !== newest) return;
      if (next && next !== 'no-location') writeWeatherNowCache(next.weather.now);
      setReading(next);
    }
    void refresh();
    const timer = setInterval(refresh, WEATHER_REFRESH_INTERVAL_MS);
    window.addEventListener('focus', refresh);
    return () => {
      newest++;
      clearInterval(timer);
      window.removeEventListener('focus', refresh);
    };
  }, [location, active]);
  return reading;
}

/** The weather beside the greeting. Whatever fails, it only goes away. */
export function HomeWeatherWidget({ active = true }: { active?: boolean }) {
  const t = useTexts(weatherTexts);
  const [location, setLocation] = useState(readWeatherLocation);
  const [open, setOpen] = useState<'hours' | 'location' | null>(null);
  const reading = useReading(location, active);
  if (!reading) return null;

  const close = () => setOpen(null);
  function choose(next: WeatherLocation) {
    writeWeatherLocation(next);
    setLocation(next);
    close();
  }
  const popover = open === 'location' && (
    <WeatherLocationPopover location={location} onChoose={choose} onClose={close} />
  );
  const chip = (opens: typeof open) => ({
    className: 'hv-weather__chip',
    'aria-expanded': open !== null,
    onClick: () => setOpen(open ? null : opens),
  });
  if (reading === 'no-location') {
    return (
      <div className="hv-weather">
        <button type="button" {...chip('location')}>
          <MapPin size={16} aria-hidden />
          {t.setUp}
        </button>
        {popover}
      </div>
    );
  }

  const { now, today, hourly } = reading.weather;
  const place = reading.location.mode === 'church' ? reading.location.label : t.currentLocation;
  const state = `${formatTemperature(now.temp)} ${weatherConditionLabel(now.sky, now.pty)}`;
  return (
    <div className="hv-weather">
      <button type="button" aria-label={`${fill(t.weatherIn, { place })} ${state}`} {...chip('hours')}>
        <WeatherIcon {...now} />
        {state}
        <span className="hv-cap hv-wide">
          {t.high} {formatTemperature(today.max)} / {t.low} {formatTemperature(today.min)}
          {today.pop !== null && ` · ${t.rain} ${today.pop}%`}
        </span>
        <span className="hv-weather__place">{place}</span>
      </button>
      {open === 'hours' && <Hours hourly={hourly} onChangeLocation={() => setOpen('location')} onClose={close} />}
      {popover}
    </div>
  );
}

function Hours({
  hourly,
  onChangeLocation,
  onClose,
}: {
  hourly: WeatherNow['hourly'];
  onChangeLocation(): void;
  onClose(): void;
}) {
  const t = useTexts(weatherTexts);
  useEscape('panel', () => {
    onClose();
    return true;
  });
  return (
    <div className="hv-weather__panel">
      <ul className="hv-weather__hours" aria-label={t.hourly}>
        {hourly.map((hour) => (
          <li key={hour.time}>
            <span className="hv-cap">{fill(t.hour, { hour: hour.time.slice(0, 2) })}</span>
            <WeatherIcon {...hour} />
            {formatTemperature(hour.temp)}
          </li>
        ))}
      </ul>
      <div className="hv-line">
        <small className="hv-cap">Open-Meteo.com</small>
        <button type="button" className="hvi-link hv-end" onClick={onChangeLocation}>
          {t.changeLocation}
        </button>
      </div>
    </div>
  );
}
