import './pictures.css';
import { Check } from 'lucide-react';
import { resolveLibraryImageSrc } from '../../ai';
import { libraryTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { LibraryImage } from '../LibraryImage';

interface CandidateImageStripProps {
  label: string;
  candidates: readonly string[];
  current: string;
  onChoose(candidate: string): void;
}

/** The pictures to choose from; nothing while there is only one. */
export function CandidateImageStrip({ label, candidates, current, onChoose }: CandidateImageStripProps) {
  const t = useTexts(libraryTexts).image;
  const distinct = [...new Set(candidates)];
  if (distinct.length < 2) return null;
  return (
    <div role="group" aria-label={label}>
      <p className="hvi-hint">{label}</p>
      <div className="picture-strip">
        {distinct.map((candidate, at) => (
          <button
            key={candidate}
            type="button"
            aria-pressed={candidate === current}
            onClick={() => onChoose(candidate)}
          >
            <LibraryImage
              src={resolveLibraryImageSrc(candidate)}
              alt={fillTextPlaceholders(t.candidate, { number: at + 1 })}
              loading="lazy"
            />
            {candidate === current && <Check size={18} aria-hidden />}
          </button>
        ))}
      </div>
    </div>
  );
}
