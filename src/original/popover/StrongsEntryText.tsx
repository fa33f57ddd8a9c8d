import './strongsEntry.css';
import { useMemo } from 'react';
import { classNames } from '../../platform';
import { LEXICON_LABELS, type StrongsTextSegment, segmentStrongsEntryText } from '../lexicon/entryText';

const LABELLED = new RegExp(`^((?:${LEXICON_LABELS}|KJV|어원):)?(.*)`, 'is');

function Segment({ segment }: { segment: StrongsTextSegment }) {
  const [, label, text] = LABELLED.exec(segment.text) ?? [];
  const isRoman = segment.kind === 'section' && /\D/.test(segment.num);
  return (
    <p
      className={classNames(
        `strongs-text__${segment.kind}`,
        isRoman && 'is-roman',
        segment.text.startsWith('•') && 'is-item',
      )}
    >
      {segment.kind === 'section' && <b>{segment.num}. </b>}
      {segment.kind === 'sub' && <b>({segment.label}) </b>}
      {label && <b>{label}</b>}
      {/* A Hebrew word would draw the number behind it to its other side. */}
      {text?.split(/([\u0590-\u05ff]+(?: [\u0590-\u05ff]+)*)/).map((run, at) =>
        at % 2 ? (
          <bdi key={at} lang="he">
            {run}
          </bdi>
        ) : (
          run
        ),
      )}
    </p>
  );
}

interface StrongsEntryTextProps {
  text: string;
  tone?: 'primary' | 'secondary';
  compact?: boolean;
  koreanStyle?: boolean;
  className?: string;
}

/** A definition with its sections, items and labels. */
export function StrongsEntryText({ text, tone = 'primary', compact, koreanStyle, className }: StrongsEntryTextProps) {
  const segments = useMemo(() => segmentStrongsEntryText(text), [text]);
  if (!segments.length) return null;
  return (
    <div
      className={classNames(
        `strongs-text strongs-text--${tone}`,
        compact && 'is-compact',
        koreanStyle && 'kv-strongs-ko-text',
        className,
      )}
    >
      {segments.map((segment, at) => (
        <Segment key={at} segment={segment} />
      ))}
    </div>
  );
}
