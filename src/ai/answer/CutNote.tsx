import { aiErrorsTexts } from '../../i18n';
import { useTexts } from '../../platform';

/** Says of an answer that its end is missing. Nothing for a whole one. */
export function CutNote({ answer }: { answer: { is_cut?: unknown } | null }) {
  const { cut } = useTexts(aiErrorsTexts);
  return answer?.is_cut === true && <p className="hvi-note hvi-note--warn">{cut}</p>;
}
