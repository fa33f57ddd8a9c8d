import { type ReactNode, useId } from 'react';
import { methodStudyTexts } from '../../i18n';
import { useTexts } from '../../platform';

interface CandidateListProps<Candidate> {
  title: string;
  candidates?: readonly Candidate[];
  chosen: number;
  onChoose(index: number): void;
  children(candidate: Candidate): ReactNode;
}

/** What the AI proposes, one of which the preacher takes. */
export function CandidateList<Candidate>({
  title,
  candidates = [],
  chosen,
  onChoose,
  children,
}: CandidateListProps<Candidate>) {
  const { noCandidates } = useTexts(methodStudyTexts).wizard;
  const group = useId();
  return (
    <fieldset className="hv-candidates">
      <legend>{title}</legend>
      {!candidates.length && <p className="hvi-hint">{noCandidates}</p>}
      {candidates.map((candidate, index) => (
        <label key={index}>
          <input type="radio" name={group} checked={index === chosen} onChange={() => onChoose(index)} />
          <span>{children(candidate)}</span>
        </label>
      ))}
    </fieldset>
  );
}

interface OwnWordsProps {
  label: string;
  value: string;
  onChange(text: string): void;
}

/** The preacher's own words in place of a candidate's. */
export const OwnWords = ({ label, value, onChange }: OwnWordsProps) => (
  <label className="hvi-field">
    <span className="hvi-label">{label}</span>
    <textarea className="hvi-input" rows={2} value={value} onChange={({ target }) => onChange(target.value)} />
  </label>
);
