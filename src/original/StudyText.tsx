import './StudyText.css';
import { useMemo } from 'react';
import { formatReadableBody } from '../documents/cleanup';
import { classNames } from '../platform';
import { renderStrongsTaggedText } from './popover/StrongsTags';
import { formatStudyParagraphs, type ParagraphBreak } from './studyParagraphs';
import { useStrongsDictionary } from './windows/OfflineOriginalLanguageProvider';

interface StudyTextStyle {
  className?: string;
  align?: 'justify' | 'start';
  colorClass?: string;
  leadingClass?: string;
  paragraphBreak?: ParagraphBreak;
}

interface StudyTextProps extends StudyTextStyle {
  text: string;
  /** In pixels at the usual text size. */
  fontSize: number;
}

/** A study text in readable paragraphs; nothing for an empty one. */
export function FormattedStudyBody({
  text,
  fontSize,
  className,
  align = 'justify',
  colorClass,
  leadingClass = 'leading-loose',
  paragraphBreak = 'any-newline',
}: StudyTextProps) {
  const { hasWindow, openStrongs } = useStrongsDictionary();
  return formatStudyParagraphs(text, paragraphBreak).map(({ kind, runs }, index) => (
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

/** An entry of a dictionary, commentary or encyclopedia. */
export function ReferenceLibraryFormattedBody({
  text,
  ...style
}: Omit<StudyTextProps, 'leadingClass' | 'paragraphBreak'>) {
  const body = useMemo(() => formatReadableBody(text), [text]);
  return <FormattedStudyBody text={body} leadingClass="leading-normal" paragraphBreak="blank-line" {...style} />;
}
