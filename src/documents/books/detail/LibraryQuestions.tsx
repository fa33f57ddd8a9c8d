import { bookTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { Dialog } from '../../../platform/ui';
import type { BookShelf } from '../bookShelf';
import { ConversationView } from './ConversationView';
import type { BookConversation, BookMessage } from './conversation';

interface LibraryQuestionsProps {
  shelf: BookShelf;
  /** Lasts as long as the screen, also while this is closed. */
  talk: BookConversation;
  onClose(): void;
}

/** Questions to all books at once. */
export function LibraryQuestions({ shelf, talk, onClose }: LibraryQuestionsProps) {
  const t = useTexts(bookTexts).globalSearch;
  function openSource(page: number, title: string | null, { sources = [] }: BookMessage) {
    const source = shelf.state.getState().books.find(({ id }) => id === Number(sources[0]?.book_id));
    if (title) shelf.openCitation(page, title);
    else if (source) shelf.openBook(source, { mode: 'pdf', page });
    else return;
    onClose();
  }
  return (
    <Dialog className="book-detail" title={t.title} onClose={onClose}>
      <div className="book-detail__pane">
        <ConversationView
          talk={talk}
          onCitation={openSource}
          texts={{ placeholder: t.chatPlaceholder, send: t.send, waiting: t.analyzing, hints: t.hints }}
        >
          <div className="book-talk__welcome">
            <h3>{t.welcome}</h3>
            <p>{t.description}</p>
          </div>
        </ConversationView>
      </div>
    </Dialog>
  );
}
