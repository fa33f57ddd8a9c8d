import { useMemo } from 'react';
import { FormattedStudyBody } from '../../../original/ui';
import { paragraphizeSermonText, splitDistinctParagraphs } from '../../../sermon';
import { readableStudyText } from '../studyExport';

const PARAGRAPH_RULES = { maxSentencesPerParagraph: 3, maxCharsPerParagraph: 380 };
const TEXT_SIZE = 16;

/** Models write walls of text, and say some things twice. Where they did break a line, it stays broken. */
const deepAnalysisParagraphs = (text: string): string[] =>
  splitDistinctParagraphs(
    readableStudyText(text).replace(/.+/g, (line) => paragraphizeSermonText(line, PARAGRAPH_RULES)),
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
