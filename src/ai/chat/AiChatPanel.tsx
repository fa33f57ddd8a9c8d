import './AiChatPanel.css';
import { Camera, History, MessageSquare, Paperclip, Plus } from 'lucide-react';
import { type DragEvent, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { aiChatTexts } from '../../i18n';
import { OriginalScriptCameraPanel } from '../../original/camera/ui';
import {
  classNames,
  errorMessage,
  inBackground,
  isModernUi,
  onAppEvent,
  useMediaQuery,
  useTexts,
} from '../../platform';
import { Button, EmptyStateCard } from '../../platform/ui';
import { withRecordPictures } from '../../storage';
import { ChatMessageBubble } from './ChatMessageBubble';
import { ConversationHistory } from './ConversationHistory';
import { type ChatMessage, messagesOfRecord } from './chatMessages';
import { type Attachment, type ChatSettings, takesPictures } from './chatTurn';
import { answeringConversation, Conversation } from './conversation';
import { isPicture, pictureForModel } from './picture';
import { QuestionBox, type QuestionBoxHandle, type QuestionBoxLook } from './QuestionBox';
import { readSavedMessages } from './savedConversations';

const STICK_DISTANCE = 80;

export interface AiChatPanelProps extends ChatSettings, QuestionBoxLook {
  /** A saved conversation to show; each new value replaces the one on screen. */
  loadData?: { id?: string; query?: string; content?: unknown } | null;
  onLoadComplete?(): void;
  historyEnabled?: boolean;
  fillContainer?: boolean;
  compact?: boolean;
  description?: string;
  /** Without effect: the service chooses the model. */
  availableModels?: readonly unknown[];
}

function NoMessagesYet({ onPropose }: { onPropose(question: string): void }) {
  const t = useTexts(aiChatTexts);
  if (!isModernUi()) return <EmptyStateCard compact icon={MessageSquare} title={t.emptyTitle} body={t.emptySubtitle} />;
  return (
    <div className="hv-chat__start">
      <EmptyStateCard compact icon={MessageSquare} title={t.askTitle} body={t.askBody} />
      <div>
        {t.suggestions.map((question) => (
          <Button key={question} variant="secondary" size="sm" onClick={() => onPropose(question)}>
            {question}
          </Button>
        ))}
      </div>
    </div>
  );
}

function ErrorBox({ error, onRetry, onDismiss }: { error: string; onRetry?(): void; onDismiss(): void }) {
  const t = useTexts(aiChatTexts);
  return (
    <div className="hvi-note hvi-note--bad hv-chat__error" role="alert">
      <p>
        <b>{t.errorTitle}</b>
        {error}
      </p>
      <div className="hv-line">
        {onRetry && (
          <Button variant="secondary" size="sm" onClick={onRetry}>
            {t.retry}
          </Button>
        )}
        <Button variant="ghost" size="sm" onClick={onDismiss}>
          {t.dismiss}
        </Button>
      </div>
    </div>
  );
}

/** The one chat with the AI: on a passage, a dictionary entry or a sermon. */
export function AiChatPanel(props: AiChatPanelProps) {
  const { saveContext, loadData, description } = props;
  const t = useTexts(aiChatTexts);
  const [conversation, setConversation] = useState(() => new Conversation());
  const { messages, busy, error } = useStore(conversation.state);
  const [attachment, setAttachment] = useState<Attachment | null>(null);
  const [isHistoryOpen, setHistoryOpen] = useState(false);
  const [isCameraOpen, setCameraOpen] = useState(false);
  const [isDraggedOver, setDraggedOver] = useState(false);
  const box = useRef<QuestionBoxHandle>(null);
  const panel = useRef<HTMLElement>(null);
  const area = useRef<HTMLDivElement>(null);
  const sticksToEnd = useRef(true);
  /** Counts what the user did since, so that a conversation that is read too late isn't shown. */
  const moves = useRef(0);

  /** In a low window the page scrolls too. */
  const bringIntoSight = () => void panel.current?.scrollIntoView?.({ block: 'nearest' });
  const isLow = useMediaQuery('(max-height: 499px)');
  // biome-ignore lint/correctness/useExhaustiveDependencies: a phone that is turned needs it anew.
  useEffect(bringIntoSight, [isLow]);

  function show(next: Conversation) {
    moves.current += 1;
    sticksToEnd.current = true;
    setHistoryOpen(false);
    setConversation(next);
  }
  async function open(id: string | undefined, read: () => Promise<ChatMessage[]>) {
    const move = ++moves.current;
    try {
      const known = answeringConversation(id);
      // While no panel showed it, it heard of no correction.
      if (known) inBackground('conversation', () => known.followRecord());
      const opened = known ?? new Conversation(await read(), id);
      if (move === moves.current) show(opened);
    } catch {
      if (move === moves.current) conversation.showError(t.openFailed);
    }
  }
  const openHandedOver = useEffectEvent(async (record: NonNullable<typeof loadData>) => {
    await open(saveContext && record.id, async () => messagesOfRecord(await withRecordPictures(record)));
    props.onLoadComplete?.();
  });
  useEffect(() => {
    if (loadData) void openHandedOver(loadData);
  }, [loadData]);

  useEffect(() => {
    const follow = () => inBackground('conversation', () => conversation.followRecord());
    return onAppEvent('halvenmoor-research-records-changed', follow);
  }, [conversation]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them changes what the area holds, or its height.
  useLayoutEffect(() => {
    if (isHistoryOpen) area.current?.scrollTo({ top: 0 });
    else if (sticksToEnd.current && messages.length) area.current?.scrollTo({ top: area.current.scrollHeight });
  }, [messages, busy, error, isHistoryOpen]);

  async function attach(file: File | null) {
    try {
      const picture = file && isPicture(file.type) && takesPictures(props) ? await pictureForModel(file) : undefined;
      setAttachment(file && { file, picture });
    } catch (failure) {
      conversation.showError(errorMessage(failure));
    }
  }
  async function send(turn: Promise<boolean>) {
    show(conversation);
    bringIntoSight();
    if (await turn) setAttachment((current) => (current === attachment ? null : current));
  }
  function regenerate() {
    show(conversation);
    void conversation.regenerateLastAnswer(props);
  }
  function clear() {
    conversation.stop();
    show(new Conversation());
  }
  function dragOver(event: DragEvent) {
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    setDraggedOver(true);
  }
  function drop(event: DragEvent) {
    const [file] = event.dataTransfer.files;
    setDraggedOver(false);
    if (!file) return;
    event.preventDefault();
    void attach(file);
  }

  const last = messages.at(-1);
  const canRegenerate = last?.role === 'assistant' && messages.at(-2)?.role === 'user';
  const canRetry = last?.role === 'user' && !isHistoryOpen && !busy;
  return (
    <section
      ref={panel}
      className={classNames('hv-chat', props.fillContainer && 'hv-chat--fill', props.compact && 'hv-chat--compact')}
      aria-label={t.title}
      onDragOver={dragOver}
      onDragLeave={({ currentTarget, relatedTarget }) =>
        setDraggedOver(relatedTarget instanceof Node && currentTarget.contains(relatedTarget) && isDraggedOver)
      }
      onDrop={drop}
    >
      <div className="hv-head">
        <MessageSquare className="hvi-row__icon" size={16} aria-hidden />
        <h2 className="hv-head__title">{t.title}</h2>
        <p className="hv-head__guide">{description}</p>
        {props.historyEnabled && saveContext && (
          <Button
            variant="ghost"
            size="sm"
            aria-pressed={isHistoryOpen}
            data-tooltip={t.history.hint}
            onClick={() => (isHistoryOpen ? show(conversation) : setHistoryOpen(true))}
          >
            <History size={16} aria-hidden />
            {t.history.title}
          </Button>
        )}
        <Button
          variant="ghost"
          size="sm"
          icon
          aria-label={t.clearTooltip}
          data-tooltip={t.clearTooltip}
          onClick={clear}
        >
          <Plus size={16} aria-hidden />
        </Button>
      </div>
      <div
        ref={area}
        className="hv-chat__area kv-scroll"
        onScroll={({ currentTarget: { scrollHeight, scrollTop, clientHeight } }) => {
          sticksToEnd.current = scrollHeight - scrollTop - clientHeight < STICK_DISTANCE;
        }}
      >
        {isHistoryOpen && saveContext ? (
          <ConversationHistory
            key={saveContext.type}
            type={saveContext.type}
            openId={conversation.recordId}
            onOpen={(id) => open(id, () => readSavedMessages(id))}
            onTrashed={(id) =>
              (id === conversation.recordId ? conversation : answeringConversation(id))?.forgetRecord()
            }
            onError={(message) => conversation.showError(message)}
            onClose={() => show(conversation)}
          />
        ) : last ? (
          <div className="hv-chat__messages" role="log">
            {messages.map((message, index) => (
              <ChatMessageBubble
                key={index}
                message={message}
                regenerate={message === last && canRegenerate ? { disabled: busy, onClick: regenerate } : undefined}
              />
            ))}
          </div>
        ) : (
          <NoMessagesYet onPropose={(question) => box.current?.propose(question)} />
        )}
      </div>
      {error && (
        <ErrorBox
          error={error}
          onRetry={canRetry ? () => send(conversation.retry(attachment, props)) : undefined}
          onDismiss={() => conversation.showError(null)}
        />
      )}
      {busy && (
        <p className="hv-chat__busy" role="status">
          <i />
          <i />
          <i />
          {t.thinking}
        </p>
      )}
      {isCameraOpen && (
        <div className="hv-chat__camera kv-scroll">
          <OriginalScriptCameraPanel onOpenStrong={(strong) => box.current?.propose(strong)} />
        </div>
      )}
      <QuestionBox
        ref={box}
        kind={saveContext?.type ?? ''}
        busy={busy}
        attachment={attachment}
        resizableInput={props.resizableInput}
        resizableInputStorageKey={props.resizableInputStorageKey}
        compactInput={props.compactInput}
        tools={
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-label={t.camera}
            data-tooltip={t.camera}
            aria-pressed={isCameraOpen}
            onClick={() => setCameraOpen(!isCameraOpen)}
          >
            <Camera size={16} aria-hidden />
          </Button>
        }
        onAttach={attach}
        onSend={(text) => send(conversation.ask(text, attachment, props))}
        onStop={() => conversation.stop()}
      />
      {isDraggedOver && (
        <p className="hv-chat__drop">
          <Paperclip size={28} aria-hidden />
          {t.dropTitle}
        </p>
      )}
    </section>
  );
}
