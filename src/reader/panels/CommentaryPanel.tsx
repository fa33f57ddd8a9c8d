import { referencePanelTexts } from '../../i18n';
import { WorkCredit } from '../../modules/ui';
import { ReferenceLibraryFormattedBody } from '../../original/ui';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { ProgressBar } from '../../platform/ui';
import type { ReferenceResources } from '../resources/useReferenceResources';
import { useCommentaries } from './useCommentaries';

const FONT_SIZE = 14;

/** What the chosen commentaries say of the passage. */
export function CommentaryPanel({ resources, reference }: { resources: ReferenceResources; reference: string }) {
  const t = useTexts(referencePanelTexts).commentary;
  const chosen = resources.chosen.commentary;
  const commentaries = useCommentaries(chosen, reference);
  if (!chosen.length) return <p className="hv-muted">{t.noneChosen}</p>;
  return resources.lists.commentary
    .filter(({ code }) => chosen.includes(code))
    .map(({ code, name }) => {
      const commentary = commentaries.get(code);
      return (
        <section key={code} className="hv-reference__entry" aria-busy={commentary?.kind !== 'read'}>
          <h3 className="hv-reference__headword">{name}</h3>
          {!commentary ? (
            <span className="hvi-bone" />
          ) : commentary.kind === 'indexing' ? (
            <ProgressBar message={fillTextPlaceholders(t.indexing, { name })} progress={commentary.percent} />
          ) : commentary.text ? (
            <ReferenceLibraryFormattedBody text={commentary.text} fontSize={FONT_SIZE} align="start" />
          ) : (
            <p className="hv-muted">{t.noText}</p>
          )}
          <WorkCredit code={code} />
        </section>
      );
    });
}
