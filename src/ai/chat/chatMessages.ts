import { collapseSpaces, isPlainObject, removeHtmlTags } from '../../platform';
import { aiAnswerToPlainText } from '../answerText';
import { objectsOf, proseOf } from '../answerValues';

/** Of a file only this is kept. */
export interface ChatAttachmentInfo {
  name: string;
  type: string;
  size: number;
}

export interface ChatMessage {
  id: string;
  role: 'user' | 'assistant';
  /** Plain text. */
  content: string;
  /** The picture that went with a question, as a data URL. */
  imageUrl?: string;
  attachment?: ChatAttachmentInfo;
  /** Stands in place of an answer that the user stopped. */
  aborted?: boolean;
}

function parsed(value: unknown): unknown {
  try {
    return typeof value === 'string' ? JSON.parse(value) : value;
  } catch {
    return null;
  }
}

/** Some stores wrote the JSON text of the list as JSON once more. */
export function parseMessageList(value: unknown): unknown[] | null {
  const list = parsed(parsed(value));
  return Array.isArray(list) ? list : null;
}

const isSaid = (item: unknown): item is Record<string, unknown> =>
  isPlainObject(item) && (item.role === 'user' || item.role === 'assistant');

/** The messages of the record with this id; null unless all of them are sound. */
export function readSavedConversation(record: unknown, id: string): Record<string, unknown>[] | null {
  if (!isPlainObject(record) || String(record.id ?? id) !== id) return null;
  const list = parseMessageList(record.content) ?? [];
  return list.length && list.every((item) => isSaid(item) && typeof item.content === 'string') ? objectsOf(list) : null;
}

function readMessage({ id, role, content, imageUrl, attachment }: Record<string, unknown>, index: number): ChatMessage {
  return {
    id: proseOf(id) || `h-${index}`,
    role: role === 'user' ? 'user' : 'assistant',
    // What a person typed stays as it is.
    content: role === 'user' ? proseOf(content) : aiAnswerToPlainText(content),
    ...(typeof imageUrl === 'string' && { imageUrl }),
    ...(isPlainObject(attachment) && {
      attachment: {
        name: proseOf(attachment.name),
        type: proseOf(attachment.type),
        size: Number(attachment.size) || 0,
      },
    }),
  };
}

export const normalizeSavedMessages = (content: unknown): ChatMessage[] =>
  (parseMessageList(content) ?? []).filter(isSaid).map(readMessage);

/** A record that another screen hands over. One that holds no list is a single question with its answer. */
export function messagesOfRecord({ query, content }: { query?: string; content?: unknown }): ChatMessage[] {
  const list = parseMessageList(content) ?? [
    { id: `u-${Date.now()}`, role: 'user', content: query },
    { id: `a-${Date.now() + 1}`, role: 'assistant', content },
  ];
  return objectsOf(list).map((item, index) => ({
    ...readMessage(item, index),
    ...(item.aborted === true && { aborted: true }),
  }));
}

export const plainTextOfHtml = (text: string): string =>
  collapseSpaces(removeHtmlTags(text, ' ').replaceAll('&nbsp;', ' '));

/** What was said first by one side, on one line. */
export const firstWordsOf = (role: ChatMessage['role'], messages: readonly ChatMessage[]): string =>
  plainTextOfHtml(messages.find((message) => message.role === role)?.content ?? '');
