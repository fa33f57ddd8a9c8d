import { api } from '../../api';
import { aiChatTexts } from '../../i18n';
import { fieldsOf, listOf, pickTexts } from '../../platform';
import type { ResearchRecord } from '../../storage';
import { aiAnswerToPlainText } from '../answerText';
import { proseOf } from '../answerValues';
import { type ChatMessage, firstWordsOf, normalizeSavedMessages, readSavedConversation } from './chatMessages';

export interface ChatSaveContext {
  /** "bible_chat", "dictionary_chat", "sermon_chat" or "analysis_chat". */
  type: string;
  /** The title of a conversation whose first question gives none. */
  query: string;
}

async function readRecord(id: string) {
  const { data } = await api.getRecordDetails(id);
  return readSavedConversation(data.record ?? data, id);
}

const comparable = (messages: readonly object[] | null): string =>
  JSON.stringify(
    messages?.map(fieldsOf).map(({ role, content, imageUrl, attachment }) => [role, content, imageUrl, attachment]),
  );

/** Where a conversation is kept. It gets its id with the first save. */
export interface ConversationRecord {
  recordId?: string;
}

/** Writes the conversation and reads it back, so that none counts as saved that isn't. */
export async function saveAndVerifyConversation(
  messages: readonly ChatMessage[],
  { type, query }: ChatSaveContext,
  place: ConversationRecord,
): Promise<void> {
  const t = pickTexts(aiChatTexts);
  const content = JSON.stringify(messages);
  let id = place.recordId;
  // The user may have given it another title since.
  if (id) await api.updateRecord(id, { type, content });
  else {
    const title =
      [...aiAnswerToPlainText(firstWordsOf('user', messages))].slice(0, 80).join('') ||
      query ||
      messages.findLast(({ role }) => role === 'user')?.content;
    id = proseOf((await api.saveRecord({ type, query: title, content })).data.id);
    if (!id) throw new Error(t.noRecordId);
    place.recordId = id;
  }
  if (comparable(await readRecord(id)) !== comparable(messages)) throw new Error(t.notVerified);
}

export async function readSavedMessages(id: string): Promise<ChatMessage[]> {
  const messages = await readRecord(id);
  if (!messages) throw new Error(pickTexts(aiChatTexts).openFailed);
  return normalizeSavedMessages(messages);
}

/** The messages as their record words them now: the library may have corrected it. Null where it was deleted. */
export async function withStoredTexts(
  messages: readonly ChatMessage[],
  recordId: string,
): Promise<ChatMessage[] | null> {
  const record = (await api.getRecords()).data.find(({ id }) => id === recordId);
  if (!record) return null;
  const stored = readSavedConversation(record, recordId) ?? [];
  return messages.map((message, at) => {
    const { id, content: text } = stored[at] ?? {};
    if (id !== message.id || typeof text !== 'string') return message;
    // Messages of older releases were made plain when they were opened.
    return [text, aiAnswerToPlainText(text)].includes(message.content) ? message : { ...message, content: text };
  });
}

export type ConversationLists = Record<'saved' | 'trash', readonly ResearchRecord[]>;

export async function listConversations(type: string): Promise<ConversationLists> {
  const [saved, trash] = await Promise.all([api.getRecords(type), api.getLibraryRecordTrash()]);
  const ofType = ({ data }: typeof saved) => (listOf(data).length ? data.filter((record) => record.type === type) : []);
  return { saved: ofType(saved), trash: ofType(trash) };
}
