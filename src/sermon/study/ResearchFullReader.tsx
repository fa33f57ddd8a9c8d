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
import { CopyTextButton } from '../drafting/CopyTextButton';
import { ResearchTabPanel, useResearchTabs } from './ResearchTab';
import { TextSizeButtons } from './TextSizeButtons';

export function ResearchFullReader() {
  const t = useTexts(sermonStudyTexts);
  const { open, tab: wanted, fontSize } = useResearchFullReader();
  const tabs = useResearchTabs();
  const content = useRef<HTMLDivElement>(null);
  const tab = tabs.find(({ id }) => id === wanted) ?? tabs[0];
  if (!open || !tab) return null;
  const size: CSSProperties & Record<string, string> = { '--research-full-font-size': `${fontSize}px` };
  return (
    <ModalFrame
      className="hv-full-reader"
      data-research-full-reader
      aria-label={fillTextPlaceholders(t.fullViewOf, { tab: tab.label })}
      style={size}
      onClose={closeResearchFullReader}
    >
      <div className="hv-line">
        <div className="hvi-seg" role="tablist">
          {tabs.map(({ id, label }) => (
            <button
              key={id}
              type="button"
              role="tab"
              aria-selected={id === tab.id}
              onClick={() => setResearchFullTab(id)}
            >
              {label}
            </button>
          ))}
        </div>
        <TextSizeButtons size={fontSize} largest={30} onChange={setResearchFullFontSize} />
        <CopyTextButton
          getText={() =>
            [...(content.current?.querySelectorAll('h3, h4, blockquote, p, .hv-notes__word') ?? [])]
              .map((line) =>
                [...line.childNodes]
                  .map(({ textContent }) => textContent)
                  .join(line.matches('h3, .hv-notes__word') ? ' ' : ''),
              )
              .join('\n\n')
          }
        />
        <Button variant="secondary" size="sm" onClick={closeResearchFullReader}>
          {getCommonTexts().close}
        </Button>
      </div>
      <div ref={content} className="hv-notes kv-scroll">
        <ResearchTabPanel tab={tab.id} />
      </div>
    </ModalFrame>
  );
}
