import { useMemo, useState } from 'react';
import type { SermonRecord } from '../../api';
import { sermonOutlineTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { buildPlainManuscriptFromFields, cleanManuscriptHtml, renderManuscriptText } from '../documents';
import { localizeSectionTags } from '../editor/sectionTags';

/** How the outline will read; where the manuscript says something else, that can be shown instead. */
export function ManuscriptPreview({ sermon, isOutOfSync }: { sermon: SermonRecord; isOutOfSync: boolean }) {
  const t = useTexts(sermonOutlineTexts).preview;
  const { locale } = useI18n();
  const [wantsManuscript, setWantsManuscript] = useState(false);
  const showsManuscript = wantsManuscript && isOutOfSync;
  const html = useMemo(
    () =>
      cleanManuscriptHtml(
        localizeSectionTags(
          showsManuscript
            ? cleanManuscriptHtml(sermon.content)
            : renderManuscriptText(buildPlainManuscriptFromFields(sermon)),
          locale,
        ),
      ),
    [sermon, showsManuscript, locale],
  );
  if (!html && !isOutOfSync) return null;
  return (
    <section aria-label={t.title}>
      <header className="hv-line">
        <h3>
          {t.title} <small className="hv-cap">({showsManuscript ? t.ofManuscript : t.ofFields})</small>
        </h3>
        {isOutOfSync && (
          <Button variant="ghost" size="sm" className="hv-end" onClick={() => setWantsManuscript(!showsManuscript)}>
            {showsManuscript ? t.showFields : t.showManuscript}
          </Button>
        )}
      </header>
      {/* biome-ignore lint/security/noDangerouslySetInnerHtml: it is cleaned. */}
      <div className="hv-manuscript sermon-manuscript-preview" dangerouslySetInnerHTML={{ __html: html }} />
    </section>
  );
}
