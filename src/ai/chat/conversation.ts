import { createStore } from 'zustand/vanilla';
import { aiChatTexts } from '../../i18n';
import { errorMessage, hasErrorCode, holdPage, isAbortError, pickTexts } from '../../platform';
import { registerBeforeExitHook } from '../../shell';
import { paragraphs } from '../aiText';
import type { ChatMessage } from './chatMessages';
import { type Attachment, askChatTurn, type ChatSettings, type ChatTurn } from './chatTurn';
import { type ConversationRecord, saveAndVerifyConversation, withStoredTexts } from './savedConversations';

interface ConversationState {
  messages: readonly ChatMessage[];
  busy: boolean;
  error: string | null;
}

/** Those whose answer is on its way or isn't saved, also when no panel shows them any more. */
const answering = new Set<Conversation>();

/** Opened from its record, such a conversation would miss its answer and then save over it. */
export const answeringConversation = (recordId: string | undefined): Conversation | undefined =>
  recordId ? [...answering].find((conversation) => conversation.recordId === recordId) : undefined;

const answerOf = (content: string): ChatMessage => ({ id: String(Date.now() + 1), role: 'assistant', content });

/** What a question keeps of its file. */
const fileOf = (attachment: Attachment | null): Pick<ChatMessage, 'imageUrl' | 'attachment'> => {
  const { file, picture } = attachment ?? {};
  return { imageUrl: picture, attachment: file && { name: file.name, type: file.type, size: file.size } };
};

const pictureOf = (attachment: Attachment | null) => (attachment ? (attachment.picture ?? null) : undefined);

/** One conversation with its record. It outlives the panel that shows it until its answer is saved. */
export class Conversation implements ConversationRecord {
  readonly state;
  #running: AbortController | null = null;
  /** How the last answer is to be saved, while the store refuses it: it was paid for. */
  #unsaved: ChatSettings | null = null;

  constructor(
    messages: readonly ChatMessage[] = [],
    public recordId?: string,
  ) {
    this.state = createStore<ConversationState>(() => ({ messages, busy: false, error: null }));
  }

  get #messages(): readonly ChatMessage[] {
    return this.state.getState().messages;
  }

  /** Each of the three ways to ask tells whether an answer came. */
  ask(text: string, attachment: Attachment | null, settings: ChatSettings): Promise<boolean> {
    const question: ChatMessage = {
      id: String(Date.now()),
      role: 'user',
      content: text.trim(),
      ...fileOf(attachment),
    };
    return this.#turn([...this.#messages, question], pictureOf(attachment), settings);
  }

  /** The question that got no answer, with the file that is attached now. */
  retry(attachment: Attachment | null, settings: ChatSettings): Promise<boolean> {
    const shown = this.#messages.map((message, at, all) =>
      at === all.length - 1 ? { ...message, ...fileOf(attachment) } : message,
    );
    return this.#turn(shown, pictureOf(attachment), settings);
  }

  /** The old answer stays until the new one is there. */
  regenerateLastAnswer(settings: ChatSettings): Promise<boolean> {
    return this.#turn(this.#messages, this.#messages.at(-2)?.imageUrl, settings);
  }

  stop(): void {
    this.#running?.abort();
  }

  /** Its record was deleted: whatever is saved to it would bring it back. An answer that is nowhere else gets a new one. */
  forgetRecord(): void {
    this.stop();
    this.recordId = undefined;
  }

  /** Takes over what was corrected or deleted elsewhere, which the next save would undo. */
  async followRecord(): Promise<void> {
    const { recordId } = this;
    if (!recordId) return;
    const before = this.#messages;
    const messages = await withStoredTexts(before, recordId);
    if (this.recordId !== recordId) return;
    if (!messages) return this.forgetRecord();
    if (this.#running || before !== this.#messages) return;
    if (messages.some((message, at) => message !== before[at])) this.state.setState({ messages });
  }

  /** What the store had refused, with what the library has corrected since. */
  async saveAnswer(): Promise<void> {
    if (this.#unsaved) await this.followRecord();
    if (this.#unsaved && !(await this.#save(this.#unsaved, 'AI chat save')))
      throw new Error(pickTexts(aiChatTexts).saveFailed);
  }

  showError(error: string | null): void {
    this.state.setState({ error });
  }

  async #turn(shown: readonly ChatMessage[], picture: ChatTurn['picture'], settings: ChatSettings): Promise<boolean> {
    if (this.#running) return false;
    this.#running = new AbortController();
    const { signal } = this.#running;
    const t = pickTexts(aiChatTexts);
    const hasAnswer = shown.at(-1)?.role === 'assistant';
    const asked = hasAnswer ? shown.slice(0, -1) : shown;
    answering.add(this);
    this.state.setState({ messages: shown, busy: true, error: null });
    try {
      if (!(await this.#save(settings, 'AI chat question save'))) return false;
      const turn = { question: asked.at(-1)?.content ?? '', before: asked.slice(0, -1), picture };
      const { text, interrupted, isCut } = await askChatTurn(turn, settings, { signal });
      if (interrupted && hasAnswer) throw new Error(t.notReplaced);
      if (isCut && hasAnswer && !shown.at(-1)?.content.endsWith(t.cut)) throw new Error(t.cutNotReplaced);
      const corrected = await this.#withCorrections(asked);
      signal.throwIfAborted();
      this.state.setState({
        messages: [...corrected, answerOf(paragraphs(text, interrupted && t.interrupted, isCut && t.cut))],
      });
      if (!(await this.#save(settings, 'AI chat save'))) this.#noteUnsaved(settings);
      return true;
    } catch (error) {
      if (!signal.aborted && !isAbortError(error) && !hasErrorCode(error, 'ERR_CANCELED')) {
        console.warn('AI Error:', error);
        this.showError(errorMessage(error) || t.errorDefault);
      } else if (!hasAnswer) this.state.setState({ messages: [...asked, { ...answerOf(t.stopped), aborted: true }] });
      return false;
    } finally {
      this.#running = null;
      if (!this.#unsaved) answering.delete(this);
      this.state.setState({ busy: false });
    }
  }

  /** What the library has corrected while the answer was on its way: saving the answer would undo it. */
  async #withCorrections(asked: readonly ChatMessage[]): Promise<readonly ChatMessage[]> {
    const { recordId } = this;
    const stored = recordId && (await withStoredTexts(asked, recordId).catch(() => null));
    return stored || asked;
  }

  async #save({ saveContext }: ChatSettings, what: string): Promise<boolean> {
    try {
      if (saveContext) await saveAndVerifyConversation(this.#messages, saveContext, this);
      this.#noteUnsaved(null);
      return true;
    } catch (error) {
      console.error(`${what} or read-back verification failed:`, error);
      this.showError(pickTexts(aiChatTexts).saveFailed);
      return false;
    }
  }

  #noteUnsaved(settings: ChatSettings | null): void {
    this.#unsaved = settings;
    holdPage(this, settings !== null);
    if (!settings && !this.#running) answering.delete(this);
  }
}

registerBeforeExitHook(() => Promise.all([...answering].map((conversation) => conversation.saveAnswer())));
