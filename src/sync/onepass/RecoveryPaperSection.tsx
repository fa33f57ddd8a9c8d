import { onePassTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';

interface Props {
  busy: boolean;
  isKept: boolean;
  onMake(how: 'file' | 'print'): void;
  onKept(isKept: boolean): void;
}

export function RecoveryPaperSection({ busy, isKept, onMake, onKept }: Props) {
  const t = useTexts(onePassTexts).paper;
  return (
    <div className="hv-onepass__part">
      <h3 className="hvi-label">{t.title}</h3>
      <p>
        {t.body1} {t.body2}
      </p>
      <dl className="hv-onepass__questions">
        {t.questions.map(({ q, a }) => (
          <div key={q}>
            <dt>{q}</dt>
            <dd>{a}</dd>
          </div>
        ))}
      </dl>
      <div className="hv-connect__actions">
        <Button disabled={busy} onClick={() => onMake('file')}>
          {t.save}
        </Button>
        <Button variant="secondary" disabled={busy} onClick={() => onMake('print')}>
          {t.print}
        </Button>
      </div>
      <label className="hvi-check">
        <input type="checkbox" defaultChecked={isKept} onChange={({ target }) => onKept(target.checked)} />
        {t.confirm}
      </label>
      <p className="hvi-hint">{t.later}</p>
    </div>
  );
}
