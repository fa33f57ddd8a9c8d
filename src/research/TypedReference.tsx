import { Search } from 'lucide-react';
import { type FormEvent, useEffect, useId, useRef, useState } from 'react';
import { bibleTexts } from '../i18n';
import { localizePhrase, useMinWidthMedia, useTexts } from '../platform';
import { focusPassage, useDictation } from '../reader';
import { VoiceInputButton } from '../reader/ui';
import { setPassageFromText } from './passageReading';

/** Opens the passage that the user types; what can't be read stays, with a word on how to write it. */
export function TypedReference() {
  const t = useTexts(bibleTexts).typed;
  const [text, setText] = useState('');
  const [isUnreadable, setUnreadable] = useState(false);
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
    setUnreadable(false);
  };
  const open = (event: FormEvent) => {
    event.preventDefault();
    if (!text.trim()) return;
    const isRead = setPassageFromText(text);
    setUnreadable(!isRead);
    if (!isRead) return;
    setText('');
    if (isPhone) input.current?.blur();
  };
  const dictation = useDictation((spoken, mode) => {
    const isRead = mode === 'final' && setPassageFromText(spoken);
    change(isRead ? '' : spoken);
    if (isRead && dictation.listening) dictation.toggle();
  });
  const error = isUnreadable ? t.unreadable : dictation.error;
  return (
    <form className="hv-typed" onSubmit={open}>
      <div className="hvi-search">
        <Search size={16} aria-hidden />
        <input
          ref={input}
          value={text}
          placeholder={t.placeholder}
          aria-label={t.label}
          aria-invalid={isUnreadable}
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
