import { type FormEvent, useRef, useState } from 'react';
import { weatherTexts } from '../../i18n';
import { useEscape, useTexts } from '../../platform';
import { Button, Switch } from '../../platform/ui';
import { type AddressResult, searchPlaces } from './placeSearch';
import {
  churchAreaLabel,
  isInKorea,
  locateDevice,
  readLastChurchLocation,
  type WeatherLocation,
} from './weatherLocation';

interface WeatherLocationPopoverProps {
  location: WeatherLocation;
  onChoose(location: WeatherLocation): void;
  onClose(): void;
}

export function WeatherLocationPopover({ location, onChoose, onClose }: WeatherLocationPopoverProps) {
  const t = useTexts(weatherTexts);
  const [text, setText] = useState('');
  const [hits, setHits] = useState<AddressResult[]>([]);
  const [message, setMessage] = useState('');
  const [isChoosing, setChoosing] = useState(false);
  const [searched, setSearched] = useState('');
  const newest = useRef('');
  const field = useRef<HTMLInputElement>(null);
  useEscape('panel', () => {
    onClose();
    return true;
  });

  async function chooseMode(mode: WeatherLocation['mode']) {
    if (mode === 'auto') setMessage(t.locating);
    const known = mode === 'church' ? readLastChurchLocation() : (await locateDevice({ mayAsk: true })) && { mode };
    if (known) return onChoose(known);
    setChoosing(true);
    setMessage(mode === 'church' ? t.chooseHint : t.noPosition);
    field.current?.focus();
  }

  async function search(event: FormEvent) {
    event.preventDefault();
    setMessage('');
    setHits([]);
    setSearched(text);
    newest.current = text;
    const page = await searchPlaces(text).catch(() => null);
    if (newest.current !== text) return;
    const found = page?.items.filter((hit) => isInKorea(hit.latitude, hit.longitude)) ?? [];
    setHits(found);
    if (!found.length) setMessage(page ? t.noResults : t.searchFailed);
    setSearched('');
  }

  const pick = ({ latitude: lat = 0, longitude: lon = 0, ...hit }: AddressResult) =>
    onChoose({ mode: 'church', label: churchAreaLabel(hit) || hit.placeName || t.churchArea, lat, lon });

  return (
    <div className="hv-weather__panel" role="dialog" aria-label={t.settings}>
      <Switch<WeatherLocation['mode']>
        label={t.mode}
        value={isChoosing ? 'church' : location.mode}
        options={[
          { value: 'auto', label: t.currentLocation },
          { value: 'church', label: t.churchArea },
        ]}
        onChange={chooseMode}
      />
      {location.mode === 'church' && !isChoosing && <p>{`${t.selectedArea} ${location.label}`}</p>}
      <form className="hv-line" onSubmit={search}>
        <input
          ref={field}
          className="hvi-input"
          type="search"
          placeholder={t.placeholder}
          aria-label={t.searchLabel}
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
        <Button type="submit" variant="secondary" disabled={text === searched || text.trim().length < 2}>
          {t.search}
        </Button>
      </form>
      {message && <p role="status">{message}</p>}
      {hits.map((hit) => (
        <button
          key={`${hit.placeName}${hit.latitude}${hit.longitude}`}
          type="button"
          className="hv-weather__hit"
          onClick={() => pick(hit)}
        >
          <b>{hit.placeName}</b>
          <span className="hv-cap">{hit.roadAddress || hit.jibunAddress}</span>
        </button>
      ))}
      <div className="hv-line">
        {hits.length > 0 && <small className="hv-cap">© OpenStreetMap contributors</small>}
        <button type="button" className="hvi-link hv-end" onClick={onClose}>
          {t.close}
        </button>
      </div>
    </div>
  );
}
