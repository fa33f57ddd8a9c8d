import { Check, Copy, Paperclip, RefreshCw } from 'lucide-react';
import { memo, useEffect, useState } from 'react';
import { aiChatTexts } from '../../i18n';
import {
  classNames,
  copyTextToClipboard,
  errorMessage,
  isModernUi,
  notify,
  textDirection,
  useTexts,
} from '../../platform';
import { Button } from '../../platform/ui';
import { textWithTabs, WithTables } from '../answer/WithTables';
import type { ChatMessage } from './chatMessages';

export const kilobytes = (bytes: number): string => `${(bytes / 1024).toFixed(1)} KB`;

function CopyButton({ text }: { text: string }) {
  const t = useTexts(aiChatTexts);
  const [copied, setCopied] = useState(false);
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(setCopied, 1500, false);
    return () => clearTimeout(timer);
  }, [copied]);
  const copy = () =>
    copyTextToClipboard(text).then(
      () => setCopied(true),
      (error) => notify({ type: 'error', message: errorMessage(error) }),
    );
  return (
    <Button variant="ghost" size="sm" onClick={copy}>
      {copied ? <Check size={14} aria-hidden /> : <Copy size={14} aria-hidden />}
      {copied ? t.copied : t.copy}
    </Button>
  );
}

interface BubbleProps {
  message: ChatMessage;
  /** For the last answer only. */
  regenerate?: { disabled: boolean; onClick(): void };
}

export const ChatMessageBubble = memo(function ChatMessageBubble({ message, regenerate }: BubbleProps) {
  const t = useTexts(aiChatTexts);
  const { role, content, imageUrl, attachment, aborted } = message;
  return (
    <article className={classNames('hv-chat__message', `hv-chat__message--${role}`, aborted && 'hv-muted')}>
      {imageUrl?.startsWith('data:image/') && <img src={imageUrl} alt="AI Generated" />}
      {attachment && (
        <span className="hvi-badge">
          <Paperclip size={12} aria-hidden />
          {attachment.name} · {attachment.size ? kilobytes(attachment.size) : attachment.type}
        </span>
      )}
      {role === 'assistant' ? (
        <WithTables text={content} prose={(words) => <p dir={textDirection(words)}>{words}</p>} />
      ) : (
        content && <p dir={textDirection(content)}>{content}</p>
      )}
      {role === 'assistant' && content && isModernUi() && (
        <div className="hv-line hv-chat__actions">
          {!aborted && <CopyButton text={textWithTabs(content)} />}
          {regenerate && (
            <Button variant="ghost" size="sm" {...regenerate}>
              <RefreshCw size={14} aria-hidden />
              {t.regenerate}
            </Button>
          )}
        </div>
      )}
    </article>
  );
});
