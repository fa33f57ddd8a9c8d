import { type CSSProperties, useRef } from 'react';
import { sermonStudyTexts } from '../../i18n';
import { fillTextPlaceholders, getCommonTexts, useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import {
  closeResearchFullReader,
  setResearchFullFontSize,
  setResearchFullTab,
  useResearchFullReader,
} from '../../shell';
import { CopyButton } from '../drafting/CopyButton';
import { ResearchPanel } from './ResearchPanel';
import { STUDY_TABS } from './researchCards';
import { TextSizeButtons } from './TextSizeButtons';

export function ResearchFullReader() {
  const t = useTexts(sermonStudyTexts);
  const { open, tab: wanted, fontSize } = useResearchFullReader();
  const content = useRef<HTMLDivElement>(null);
  if (!open) return null;
  const tab = STUDY_TABS.find((id) => id === wanted) ?? 'coreVerses';
  const size: CSSProperties & Record<string, string> = { '--research-full-font-size': `${fontSize}px` };
  return (
    <ModalFrame
      className="hv-full-reader"
      data-research-full-reader
      aria-label={fillTextPlaceholders(t.fullViewOf, { tab: t.tabs[tab].label })}
      style={size}
      onClose={closeResearchFullReader}
    >
      <div className="hv-line">
        <div className="hvi-seg" role="tablist">
          {STUDY_TABS.map((id) => (
            <button key={id} type="button" role="tab" aria-selected={id === tab} onClick={() => setResearchFullTab(id)}>
              {t.tabs[id].label}
            </button>
          ))}
        </div>
        <TextSizeButtons size={fontSize} largest={30} onChange={setResearchFullFontSize} />
        <CopyButton
          getText={() =>
            [...(content.current?.querySelectorAll('h3, h4, blockquote, p') ?? [])]
              .map((line) =>
                [...line.childNodes].map(({ textContent }) => textContent).join(line.matches('h3') ? ' ' : ''),
              )
              .join('\n\n')
          }
        />
        <Button variant="secondary" size="sm" onClick={closeResearchFullReader}>
          {getCommonTexts().close}
        </Button>
      </div>
      <div ref={content} className="hv-notes kv-scroll">
        <ResearchPanel tab={tab} />
      </div>
    </ModalFrame>
  );
}
