import { sermonStudyTexts } from '../../i18n';
import { fillTextPlaceholders, isPlainObject, textOf, useTexts } from '../../platform';
import { Fold } from '../../platform/ui';
import { parseNestedJsonObject, readJsonList } from '../text/jsonFields';

/** The plan that a generated sermon was written from, and what its checks found. */
export function GroundingEvidencePanel({ events }: { events: unknown }) {
  const t = useTexts(sermonStudyTexts).grounding;
  const grounding = parseNestedJsonObject(parseNestedJsonObject(events)?.sermon_grounding);
  if (!grounding) return null;
  const plan = parseNestedJsonObject(grounding.plan) ?? {};
  const review = [...new Set([...readJsonList(grounding.issues), ...readJsonList(plan.reviewNotes)])].filter(
    (item) => typeof item === 'string',
  );
  const points = readJsonList(plan.points)
    .filter(isPlainObject)
    .filter(({ reference }) => typeof reference === 'string');
  const minutes = [t.target, grounding.estimatedMinutes && t.estimated].filter(Boolean).join(' · ');
  return (
    <div className="hv-evidence">
      <Fold title={review.length ? t.needsReview : t.passed}>
        {Boolean(grounding.targetMinutes) && <p>{fillTextPlaceholders(minutes, grounding)}</p>}
        {Object.entries(t.fields).map(([name, label]) => {
          const text = plan[name];
          return (
            typeof text === 'string' &&
            text.trim() && (
              <p key={name}>
                <b>{label}</b> {text}
              </p>
            )
          );
        })}
        <ol>
          {points.map(({ reference, claim }) => (
            <li key={`${reference} ${claim}`}>
              <b>{textOf(reference)}</b> {textOf(claim)}
            </li>
          ))}
        </ol>
        <ul>
          {review.map((item) => (
            <li key={item}>{item}</li>
          ))}
        </ul>
      </Fold>
    </div>
  );
}
