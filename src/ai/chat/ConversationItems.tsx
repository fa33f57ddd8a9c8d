import { Trash2 } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { aiChatTexts } from '../../i18n';
import { classNames, fillTextPlaceholders, parseDateValue, pickTexts, useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { ResearchRecord } from '../../storage';
import { type ChatMessage, firstWordsOf, normalizeSavedMessages, plainTextOfHtml } from './chatMessages';

interface ItemProps {
  record: ResearchRecord;
  selected: boolean;
  onSelect(): void;
}

export const conversationTitle = (
  { content, query }: ResearchRecord,
  messages: readonly ChatMessage[] = normalizeSavedMessages(content),
): string => firstWordsOf('user', messages) || plainTextOfHtml(query ?? '') || pickTexts(aiChatTexts).history.untitled;

function useSummary(record: ResearchRecord, time: string | null) {
  const { content } = record;
  const { locale } = useI18n();
  const messages = useMemo(() => normalizeSavedMessages(content), [content]);
  return {
    messages,
    title: conversationTitle(record, messages),
    when: parseDateValue(time)?.toLocaleString(locale === 'en' ? 'en-US' : 'ko-KR', {
      dateStyle: 'medium',
      timeStyle: 'short',
    }),
  };
}

function Item({ selected, onSelect, children }: Omit<ItemProps, 'record'> & { children: ReactNode }) {
  const t = useTexts(aiChatTexts).history;
  return (
    <li className={classNames('hvi-row', selected && 'is-selected')}>
      <label className="hvi-check">
        <input type="checkbox" aria-label={t.select} checked={selected} onChange={onSelect} />
      </label>
      {children}
    </li>
  );
}

interface SavedProps extends ItemProps {
  isOpen: boolean;
  withPreview: boolean;
  onOpen(): void;
  onDelete(): void;
}

export function SavedConversationItem({ record, isOpen, withPreview, onOpen, onDelete, ...selection }: SavedProps) {
  const t = useTexts(aiChatTexts).history;
  const { messages, title, when } = useSummary(record, record.updated_at || record.created_at);
  const count = messages.length > 0 && fillTextPlaceholders(t.messages, { count: messages.length });
  return (
    <Item {...selection}>
      <button type="button" className="hvi-row__text" aria-current={isOpen} onClick={onOpen}>
        <span className="hvi-row__title">{title}</span>
        {withPreview && <span className="hv-chat__preview">{firstWordsOf('assistant', messages).slice(0, 200)}</span>}
        <span className="hvi-row__sub">{[when, count].filter(Boolean).join(' · ')}</span>
      </button>
      <Button variant="ghost" size="sm" icon aria-label={t.delete} data-tooltip={t.deleteHint} onClick={onDelete}>
        <Trash2 size={16} aria-hidden />
      </Button>
    </Item>
  );
}

export function TrashedConversationItem(props: ItemProps & { onRestore(): void; onErase(): void }) {
  const { record, onRestore, onErase, ...selection } = props;
  const t = useTexts(aiChatTexts).history;
  const { title, when } = useSummary(record, record.deleted_at);
  return (
    <Item {...selection}>
      <span className="hvi-row__text">
        <span className="hvi-row__title">{title}</span>
        <span className="hvi-row__sub">{when && fillTextPlaceholders(t.deletedAt, { when })}</span>
      </span>
      <Button variant="ghost" size="sm" onClick={onRestore}>
        {t.restore}
      </Button>
      <Button variant="ghost" size="sm" className="hv-risk" onClick={onErase}>
        {t.erase}
      </Button>
    </Item>
  );
}
