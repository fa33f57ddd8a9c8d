import { ArrowUp, FileAudio, FileText, FileVideo, Paperclip, Square, X } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { aiChatTexts } from '../../i18n';
import { classNames, isModernUi, useMediaQuery, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { dictationWriter, normalizeSpeechTranscript, useDictation } from '../../speech';
import { VoiceInputButton } from '../../speech/ui';
import { proposalWriter } from '../answerText';
import { kilobytes } from './ChatMessageBubble';
import type { Attachment } from './chatTurn';
import { InputHeightHandle, storedInputHeight } from './InputHeightHandle';

/** A phone's keyboard takes this long to come up. */
const FOCUS_SCROLL_DELAY_MS = 350;
const IME_KEY_CODE = 229;

/** What was typed and not sent, for each kind of chat: it is still there after a look at another tab. */
const drafts = new Map<string, string>();

function AttachmentCard({ attachment: { file, picture }, onRemove }: { attachment: Attachment; onRemove(): void }) {
  const t = useTexts(aiChatTexts);
  const [kind, subtype] = file.type.split('/');
  const Icon = kind === 'audio' ? FileAudio : kind === 'video' ? FileVideo : FileText;
  return (
    <div className="hvi-row hv-chat__file">
      {picture ? <img src={picture} alt="Preview" /> : <Icon className="hvi-row__icon" size={24} aria-hidden />}
      <span className="hvi-row__text">
        <span className="hvi-row__title">{file.name}</span>
        <span className="hvi-row__sub">{[kilobytes(file.size), subtype].filter(Boolean).join(' • ')}</span>
      </span>
      <Button variant="ghost" size="sm" icon aria-label={t.removeFile} onClick={onRemove}>
        <X size={16} aria-hidden />
      </Button>
    </div>
  );
}

export interface QuestionBoxLook {
  resizableInput?: boolean;
  resizableInputStorageKey?: string;
  /** Starts two lines high. */
  compactInput?: boolean;
}

export interface QuestionBoxHandle {
  /** Puts a question into the box, behind what stands there, without sending it. */
  propose(text: string): void;
}

interface QuestionBoxProps extends QuestionBoxLook {
  ref: Ref<QuestionBoxHandle>;
  kind: string;
  busy: boolean;
  attachment: Attachment | null;
  /** Further buttons beside the paper clip. */
  tools?: ReactNode;
  onAttach(file: File | null): void;
  onSend(text: string): void;
  onStop(): void;
}

/** It keeps its text to itself, so that typing draws no message anew. */
export function QuestionBox({
  ref,
  kind,
  busy,
  attachment,
  tools,
  onAttach,
  onSend,
  onStop,
  ...look
}: QuestionBoxProps) {
  const {
    resizableInput,
    compactInput,
    resizableInputStorageKey: heightKey = 'halvenmoor.sermonAiChat.inputHeight',
  } = look;
  const t = useTexts(aiChatTexts);
  const [text, showText] = useState(drafts.get(kind) ?? '');
  const [height, setHeight] = useState(() => (resizableInput ? storedInputHeight(heightKey).get() : null));
  const composer = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLTextAreaElement>(null);
  const picker = useRef<HTMLInputElement>(null);
  const isModern = isModernUi();
  const hasKeys = useMediaQuery('(pointer: fine)');
  const isEmpty = !text.trim() && !attachment;

  function setText(changed: string) {
    drafts.set(kind, changed);
    showText(changed);
  }
  const write = useRef<ReturnType<typeof dictationWriter>>(null);
  const dictation = useDictation((heard) => {
    // Words may come faster than the box is drawn, so `text` could lack the last ones.
    if (write.current) setText(write.current(drafts.get(kind) ?? '', normalizeSpeechTranscript(heard)));
  });
  function dictate() {
    if (!dictation.listening) write.current = dictationWriter(' ');
    dictation.toggle();
  }
  const [withProposal] = useState(proposalWriter);
  useImperativeHandle(ref, () => ({
    propose(question) {
      setText(withProposal(drafts.get(kind) ?? '', question));
      field.current?.focus();
    },
  }));

  function send() {
    if (busy || (!text.trim() && !attachment)) return;
    if (dictation.listening) dictation.toggle();
    // The recogniser still gives its last words, which would stand in the box again.
    write.current = null;
    onSend(text);
    setText('');
  }
  function sendOnEnter(event: KeyboardEvent) {
    // Enter also finishes a Hangul syllable.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing || event.keyCode === IME_KEY_CODE)
      return;
    event.preventDefault();
    send();
  }
  const stayInSight = () =>
    setTimeout(() => composer.current?.scrollIntoView({ block: 'nearest' }), FOCUS_SCROLL_DELAY_MS);

  const usualHeight = compactInput ? 'calc(2lh + 1rem)' : resizableInput ? '3rem' : '6rem';
  return (
    <div ref={composer} className="hv-chat__composer" data-keeps-clear>
      {attachment && <AttachmentCard attachment={attachment} onRemove={() => onAttach(null)} />}
      {resizableInput && (
        <InputHeightHandle field={field} height={height} storageKey={heightKey} onChange={setHeight} />
      )}
      <div className="hv-chat__box">
        <textarea
          ref={field}
          className={classNames(isModern && 'is-growing')}
          style={{ '--least': height ? `${height}px` : usualHeight }}
          rows={1}
          aria-label={t.question}
          placeholder={isModern && hasKeys ? t.placeholder : t.inputPlaceholder}
          value={text}
          onChange={({ target }) => setText(target.value)}
          onKeyDown={sendOnEnter}
          onFocus={resizableInput ? stayInSight : undefined}
        />
        <div className="hv-line">
          <input
            ref={picker}
            type="file"
            hidden
            accept="image/*,audio/*,video/*,application/pdf,.docx,.txt"
            onChange={({ target }) => {
              if (target.files?.[0]) onAttach(target.files[0]);
              target.value = '';
            }}
          />
          <Button
            variant="ghost"
            size="sm"
            icon
            className={classNames(attachment && 'is-active')}
            aria-label={t.attachTooltip}
            data-tooltip={t.attachTooltip}
            onClick={() => picker.current?.click()}
          >
            <Paperclip size={16} aria-hidden />
          </Button>
          {tools}
          <VoiceInputButton listening={dictation.listening} onToggle={dictate} />
          {busy && isModern ? (
            <Button variant="secondary" size="sm" className="hv-end" onClick={onStop}>
              <Square size={12} fill="currentColor" aria-hidden />
              {t.stop}
            </Button>
          ) : (
            <Button
              size="sm"
              icon
              className="hv-end"
              aria-label={t.sendTooltip}
              data-tooltip={t.sendTooltip}
              data-empty={isEmpty}
              aria-disabled={isEmpty || busy}
              onClick={send}
            >
              <ArrowUp size={16} aria-hidden />
            </Button>
          )}
        </div>
      </div>
      {dictation.error && (
        <p className="hvi-error" role="alert">
          {dictation.error}
        </p>
      )}
    </div>
  );
}
