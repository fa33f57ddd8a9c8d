import { sermonDraftingTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';

interface SermonDurationSliderProps {
  value: number;
  onChange(minutes: number): void;
  disabled?: boolean;
}

export function SermonDurationSlider({ value, onChange, disabled }: SermonDurationSliderProps) {
  const t = useTexts(sermonDraftingTexts).form;
  const minutes = fillTextPlaceholders(t.minutes, { n: value });
  return (
    <div className="hv-line hv-duration">
      <input
        type="range"
        min={1}
        max={60}
        step={1}
        aria-label={t.length}
        aria-valuetext={minutes}
        {...{ value, disabled }}
        onChange={({ target }) => onChange(target.valueAsNumber)}
      />
      <b aria-hidden>{minutes}</b>
    </div>
  );
}
