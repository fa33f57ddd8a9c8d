import { useMemo } from 'react';
import { FormattedStudyBody } from '../../original/ui';
import { paragraphizeSermonText, splitDistinctParagraphs } from '../../sermon';
import { readableStudyText } from './studyExport';

const PARAGRAPH_RULES = { maxSentencesPerParagraph: 3, maxCharsPerParagraph: 380 };
const TEXT_SIZE = 16;

/** Models write walls of text, and say some things twice. */
export const deepAnalysisParagraphs = (text: string): string[] =>
  splitDistinctParagraphs(
    paragraphizeSermonText(readableStudyText(text.replace(/<\/p>\s*<p>/gi, '\n\n')), PARAGRAPH_RULES),
  );

export function AnalysisText({ text }: { text: string }) {
  const paragraphs = useMemo(() => deepAnalysisParagraphs(text).join('\n\n'), [text]);
  return (
    <div>
      <FormattedStudyBody
        text={paragraphs}
        className="deep-analysis-paragraph"
        paragraphBreak="blank-line"
        fontSize={TEXT_SIZE}
        align="start"
      />
    </div>
  );
}
