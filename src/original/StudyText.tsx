import './StudyText.css';
import { useMemo } from 'react';
import { formatReadableBody } from '../documents/cleanup';
import { classNames } from '../platform';
import { renderStrongsTaggedText } from './popover/StrongsTags';
import {
  formatBookParagraphs,
  formatStudyParagraphs,
  type ParagraphBreak,
  type StudyParagraph,
} from './studyParagraphs';
import { useStrongsDictionary } from './windows/OfflineOriginalLanguageProvider';

interface StudyTextStyle {
  /** In pixels at the usual text size. */
  fontSize: number;
  className?: string;
  align?: 'justify' | 'start';
  colorClass?: string;
  leadingClass?: string;
}

interface ParagraphsProps extends StudyTextStyle {
  paragraphs: readonly StudyParagraph[];
}

function Paragraphs({
  paragraphs,
  fontSize,
  className,
  align = 'justify',
  colorClass,
  leadingClass = 'leading-loose',
}: ParagraphsProps) {
  const { hasWindow, openStrongs } = useStrongsDictionary();
  return paragraphs.map(({ kind, runs }, index) => (
    <p
      key={index}
      className={classNames(
        `study-text study-text--${kind}`,
        align === 'justify' && 'text-justify',
        colorClass,
        leadingClass,
        className,
      )}
      style={{ fontSize: `${fontSize / 16}rem` }}
    >
      {runs.map(({ text: run, bold }, at) => {
        const Run = bold ? 'b' : 'span';
        return <Run key={at}>{hasWindow ? renderStrongsTaggedText(run, openStrongs) : run}</Run>;
      })}
    </p>
  ));
}

interface StudyBodyProps extends StudyTextStyle {
  text: string;
  paragraphBreak?: ParagraphBreak;
}

/** A study text in readable paragraphs; nothing for an empty one. */
export const FormattedStudyBody = ({ text, paragraphBreak = 'any-newline', ...style }: StudyBodyProps) => (
  <Paragraphs paragraphs={formatStudyParagraphs(text, paragraphBreak)} {...style} />
);

interface BookBodyProps extends Omit<StudyTextStyle, 'leadingClass'> {
  text: string;
}

/** An entry of a dictionary, commentary or encyclopedia. */
export function ReferenceLibraryFormattedBody({ text, ...style }: BookBodyProps) {
  const paragraphs = useMemo(() => formatBookParagraphs(formatReadableBody(text)), [text]);
  return <Paragraphs paragraphs={paragraphs} leadingClass="leading-normal" {...style} />;
}
