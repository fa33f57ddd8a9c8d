import type { ReactNode } from 'react';
import { referencePanelTexts } from '../../i18n';
import { ReferenceLibraryFormattedBody } from '../../original/ui';
import { useTexts } from '../../platform';

interface ReferenceEntryProps {
  id?: string;
  code: string;
  /** What the resource is called. */
  source: string;
  headword: string;
  body: string;
  /** Between the title and the text. */
  children?: ReactNode;
}

const FONT_SIZE = 14;

/** What a dictionary or encyclopedia says of one thing. */
export function ReferenceEntry({ id, code, source, headword, body, children }: ReferenceEntryProps) {
  const t = useTexts(referencePanelTexts);
  return (
    <article id={id} className="hv-reference__entry">
      <h3 className="hv-reference__headword">{headword || source}</h3>
      <p className="hvi-hint">{source}</p>
      {children}
      <div className="hv-reference__body kv-scroll" data-correction-scope={code} data-correction-label={source}>
        {body.trim() ? (
          <ReferenceLibraryFormattedBody text={body.trim()} fontSize={FONT_SIZE} align="start" />
        ) : (
          <p className="hv-muted">{t.noBody}</p>
        )}
      </div>
    </article>
  );
}
