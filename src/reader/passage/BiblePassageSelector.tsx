/*
 * Shows the chosen passage as buttons and opens the picker at the part that was pressed. `step` is
 * the selector's own state: null keeps the picker unmounted, a part's name mounts it there, and
 * closing sets it back to null. The passage belongs to the parent, so a choice shows on the
 * buttons only after it has gone out through onChange and come back as a prop.
 */
import './passagePicker.css';
import { useEffect, useId, useRef, useState } from 'react';
import { passagePickerTexts } from '../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../platform';
import { PickButton } from '../../platform/ui';
import {
  chapterLabel,
  formatReferenceParts,
  localizeBookName,
  type PassageReference,
  shortBookName,
} from '../../scripture/references';
import { BibleChapterVersePicker, RangeChips, verseText } from './BibleChapterVersePicker';
import type { PickerStep } from './passageChoice';

interface BiblePassageSelectorProps {
  passage: PassageReference | null;
  onChange(passage: PassageReference): void;
  disabled?: boolean;
}

/**
 * Several ranges give only their count, since the ranges themselves go to RangeChips. An end in a
 * later chapter needs that chapter before its verse: 3:16-4:2 gives "16-4:2".
 */
function versesLabel(passage: PassageReference, t: ReturnType<typeof passagePickerTexts>): string {
  const { startVerse, endVerse, endChapter, verseRanges = [] } = passage;
  if (verseRanges.length > 1) return fillTextPlaceholders(t.rangesOf, { count: verseRanges.length });
  const verses = endChapter ? `${startVerse}-${endChapter}:${endVerse}` : verseText(passage);
  return fillTextPlaceholders(t.versesOf, { verses });
}

/** The whole name of a book, or its abbreviation where the name would be cut off: "데살로니가전서" is wide for a phone. */
function BookName({ name, short }: { name: string; short: string }) {
  const text = useRef<HTMLSpanElement>(null);
  const [isCut, setIsCut] = useState(false);
  useEffect(() => {
    // The whole name cannot be measured while the abbreviation stands in its place, so a resize of
    // the window puts it back and the observer below decides anew.
    if (isCut) {
      const tryAgain = () => setIsCut(false);
      addEventListener('resize', tryAgain);
      return () => removeEventListener('resize', tryAgain);
    }
    // An observer also reports once when it starts to observe, so a name that is too wide from the
    // beginning is caught without any resize.
    const observer = new ResizeObserver(([entry]) => {
      if (entry && entry.target.scrollWidth > entry.target.clientWidth) setIsCut(true);
    });
    if (text.current) observer.observe(text.current);
    return () => observer.disconnect();
  }, [isCut]);
  return <span ref={text}>{isCut ? short : name}</span>;
}

/** Shows the passage as book, chapter and verses; each opens the picker at its own step. */
export function BiblePassageSelector({ passage, onChange, disabled }: BiblePassageSelectorProps) {
  const t = useTexts(passagePickerTexts);
  const { locale } = useI18n();
  const [step, setStep] = useState<PickerStep | null>(null);
  // useId may give characters that a CSS name cannot hold, so they are taken out. The id keeps two
  // selectors on one page from sharing an anchor.
  const anchor = `--passage-${useId().replace(/\W/g, '')}`;
  const parts: [PickerStep, string][] = passage
    ? [
        ['book', localizeBookName(passage.book, locale)],
        [
          'chapter',
          fillTextPlaceholders(t.chapterOf, { chapter: chapterLabel(passage.book, passage.chapter, locale) }),
        ],
        ['verse', versesLabel(passage, t)],
      ]
    : [['book', t.book]];
  return (
    <div
      className="hv-picker"
      role="group"
      aria-label={t.passage}
      title={passage ? formatReferenceParts(passage, locale) : undefined}
      style={{ anchorName: anchor }}
    >
      {parts.map(([part, label]) => (
        <PickButton
          key={part}
          disabled={disabled}
          aria-label={label}
          aria-expanded={step === part}
          onClick={() => setStep(part)}
        >
          {passage && part === 'book' ? (
            // Another passage leaves the name another width.
            <BookName key={parts.join()} name={label} short={shortBookName(passage.book, locale)} />
          ) : (
            <span>{label}</span>
          )}
        </PickButton>
      ))}
      {passage?.verseRanges && passage.verseRanges.length > 1 && (
        <RangeChips ranges={passage.verseRanges} label={t.allRanges} />
      )}
      {step && (
        <BibleChapterVersePicker {...{ passage, step, anchor }} onChoose={onChange} onClose={() => setStep(null)} />
      )}
    </div>
  );
}
