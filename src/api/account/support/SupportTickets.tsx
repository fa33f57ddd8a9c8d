/*
 * Lets the user write a support ticket, browse the ones sent before and open one as a thread. The
 * useTickets hook supplies the list, the opened ticket, messages and the busy state; this
 * component passes user actions to it and renders the result. Unsent text is kept by
 * useUnsentText, apart from the tickets. The thread is keyed by ticket id, so opening another
 * ticket mounts a new thread instead of reusing the state of the last one.
 */
import type { FormEvent } from 'react';
import { accountTexts } from '../../../i18n';
import { SUPPORT_EMAIL, SUPPORT_PHONE, useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';
import type { SupportTicket } from '../../cloud/supportTickets';
import { TextAreaField, TextField } from '../fields';
import { TicketThread } from './TicketThread';
import { useUnsentText } from './unsentTexts';
import { useTickets } from './useTickets';

/**
 * Gives back a function, so that the texts are looked up once per render and the list and the
 * thread title share the same wording.
 */
const useTicketTitle = () => {
  const { statuses } = useTexts(accountTexts).support;
  const labels: Readonly<Record<string, string>> = statuses;
  // A status without a text leaves the part after the dot empty. hasOwn keeps a status such as
  // "constructor" from finding an inherited property.
  return ({ subject, status }: SupportTicket) => `${subject} · ${Object.hasOwn(labels, status) ? labels[status] : ''}`;
};

export function SupportTickets({ online }: { online: boolean }) {
  const { support: t } = useTexts(accountTexts);
  const titleOf = useTicketTitle();
  const tickets = useTickets(online);
  const { page, opened, error, notice, isBusy } = tickets;
  // Subject and message are kept under separate names; another text needs a name of its own, as
  // each reply has in TicketThread.
  const [subject, setSubject, noteSubjectSent] = useUnsentText('subject');
  const [message, setMessage, noteMessageSent] = useUnsentText('message');
  // One flag for the form, the list and the thread, so no second action can be started from here
  // while one is running or the connection is gone.
  const disabled = isBusy || !online;

  function submit(event: FormEvent) {
    event.preventDefault();
    // Both note functions are handed over as a callback and not called here, because at this point
    // the ticket has not been sent yet. If it fails, the text must still be there for another
    // attempt.
    void tickets.create(subject.trim(), message.trim(), () => {
      noteSubjectSent();
      noteMessageSent();
    });
  }

  // The messages stand above the form and don't replace it, so a failure or a lost connection
  // leaves the text in view. An empty list reads as loading while work is running, and as having
  // no tickets otherwise.
  return (
    <>
      {!online && (
        <p className="hvi-note" role="status">
          {t.offline}
        </p>
      )}
      {error && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {error}
        </p>
      )}
      {notice && (
        <p className="hvi-note" role="status">
          {notice}
        </p>
      )}
      <form className="hv-account__form" onSubmit={submit}>
        {!SUPPORT_EMAIL && !SUPPORT_PHONE && <p className="hvi-note">{t.noDesk}</p>}
        <p className="hvi-hint">{t.hint}</p>
        <TextField
          label={t.subject}
          required
          minLength={3}
          maxLength={200}
          value={subject}
          onChange={({ target }) => setSubject(target.value)}
        />
        <TextAreaField
          label={t.message}
          required
          minLength={5}
          maxLength={20_000}
          rows={4}
          value={message}
          onChange={({ target }) => setMessage(target.value)}
        />
        <Button type="submit" disabled={disabled}>
          {t.submit}
        </Button>
      </form>
      <div className="hv-head">
        <h4 className="hv-head__title">{t.mine}</h4>
        <div className="hv-head__actions">
          <Button variant="ghost" size="sm" disabled={disabled} onClick={tickets.refresh}>
            {t.refresh}
          </Button>
        </div>
      </div>
      {page.items.length ? (
        <ul className="hvi-list hvi-list--lines">
          {page.items.map((ticket) => (
            <li key={ticket.id}>
              <button type="button" className="hvi-row" disabled={disabled} onClick={() => tickets.open(ticket.id)}>
                {titleOf(ticket)}
              </button>
            </li>
          ))}
        </ul>
      ) : (
        <p className="hv-muted">{isBusy ? t.loading : t.empty}</p>
      )}
      {page.next_after && (
        <Button variant="secondary" disabled={disabled} onClick={tickets.loadOlder}>
          {t.older}
        </Button>
      )}
      {opened && (
        <TicketThread
          key={opened.id}
          ticket={opened}
          title={titleOf(opened)}
          disabled={disabled}
          onReload={() => tickets.open(opened.id)}
          onReply={tickets.reply}
        />
      )}
    </>
  );
}
