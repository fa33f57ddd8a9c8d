import { Search } from 'lucide-react';
import { type FormEvent, useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { bibleTexts } from '../../i18n';
import { localizePhrase, useEscape, useMinWidthMedia, useTexts } from '../../platform';
import { focusPassage } from '../../reader';
import { bookWithoutTypedChapter } from '../../scripture/references';
import { useDictation } from '../../speech';
import { VoiceInputButton } from '../../speech/ui';
import { dismissReadingError, noSuchChapterMessage, setPassageFromText, usePassageReading } from './passageReading';

/** Opens the passage that the user types; what can't be read stays, with a word on how to write it. */
export function TypedReference({ onOpen }: { onOpen(): void }) {
  const t = useTexts(bibleTexts).typed;
  const [text, setText] = useState('');
  const [refusal, setRefusal] = useState('');
  const input = useRef<HTMLInputElement>(null);
  const errorId = useId();
  const isPhone = !useMinWidthMedia(600);
  // Whoever opens this screen at a keyboard can type at once; on a phone the keyboard would cover the page.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a window that gets wider later has the focus elsewhere.
  useEffect(() => {
    if (isPhone || !matchMedia('(pointer: fine)').matches) return;
    // With the next picture: asked now, the browser would lay the screen out in one go with our drawing of it.
    const frame = requestAnimationFrame(() => document.querySelector('[aria-modal]') ?? input.current?.focus());
    return () => cancelAnimationFrame(frame);
  }, []);

  const change = (typed: string) => {
    setText(typed);
    setRefusal('');
  };
  /** Gives the reason why the text opens nothing, or none. */
  const tryToOpen = (typed: string): string => {
    const book = bookWithoutTypedChapter(typed);
    if (book) return noSuchChapterMessage(book);
    if (!setPassageFromText(typed)) return t.unreadable;
    onOpen();
    return '';
  };
  const open = (event: FormEvent) => {
    event.preventDefault();
    if (!text.trim()) return;
    const reason = tryToOpen(text);
    setRefusal(reason);
    // One reason at a time: the text may still say why the passage before couldn't be shown.
    if (reason) return dismissReadingError();
    setText('');
    if (isPhone) input.current?.blur();
  };
  const dictation = useDictation((spoken, mode) => {
    const isRead = mode === 'final' && !tryToOpen(spoken);
    change(isRead ? '' : spoken);
    if (isRead && dictation.listening) dictation.toggle();
  });
  const error = refusal || dictation.error;
  const dismiss = () => {
    setRefusal('');
    dictation.clearError();
    return Boolean(error);
  };
  useEscape('message', dismiss);
  const onNextPassage = useEffectEvent(dismiss);
  useEffect(() => usePassageReading.subscribe((now, before) => now.passage !== before.passage && onNextPassage()), []);

  return (
    <form className="hv-typed" onSubmit={open}>
      <div className="hvi-search">
        <Search size={16} aria-hidden />
        <input
          ref={input}
          value={text}
          placeholder={t.placeholder}
          aria-label={t.label}
          aria-invalid={Boolean(refusal)}
          aria-describedby={error ? errorId : undefined}
          enterKeyHint="go"
          autoComplete="off"
          onChange={(event) => change(event.target.value)}
          onKeyDown={({ key }) => {
            // The keys that scroll lead on from the field into the text.
            if (!text && (key === 'ArrowDown' || key === 'PageDown')) focusPassage();
          }}
        />
        <VoiceInputButton
          listening={dictation.listening}
          onToggle={dictation.toggle}
          label={localizePhrase('음성으로 본문 입력')}
        />
      </div>
      {error && (
        <p id={errorId} className="hv-typed__error hvi-error" role="alert">
          {error}
        </p>
      )}
    </form>
  );
}
