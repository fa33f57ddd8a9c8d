import { Minus, Plus } from 'lucide-react';
import { sermonTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';

const SMALLEST = 14;

export function TextSizeButtons({
  size,
  largest,
  onChange,
}: {
  size: number;
  largest: number;
  onChange(size: number): void;
}) {
  const t = useTexts(sermonTexts).focus;
  return (
    // The text keeps the focus, so that Page Down goes on in it.
    <div className="hv-line" role="group" aria-label={t.size} onMouseDown={(event) => event.preventDefault()}>
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={t.smaller}
        disabled={size <= SMALLEST}
        onClick={() => onChange(size - 1)}
      >
        <Minus size={14} aria-hidden />
      </Button>
      {size}px
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={t.larger}
        disabled={size >= largest}
        onClick={() => onChange(size + 1)}
      >
        <Plus size={14} aria-hidden />
      </Button>
    </div>
  );
}
