/*
 * Shows one ticket with its replies and, unless it is closed, a form for another reply. It sends
 * and loads nothing itself: both go to the parent through callbacks, and the outcome comes back as
 * a new ticket prop.
 */
import type { FormEvent } from 'react';
import { accountTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';
import type { SupportTicket } from '../../cloud/supportTickets';
import { TextAreaField } from '../fields';
import { useUnsentText } from './unsentTexts';

interface TicketThreadProps {
  ticket: SupportTicket;
  title: string;
  disabled: boolean;
  onReload(): void;
  /**
   * Takes the whole ticket and not just its id, so the receiver knows which version the user was
   * looking at when replying.
   */
  onReply(ticket: SupportTicket, message: string, onSent: () => void): void;
}

/** One ticket with its answers, and the place for the next one. */
export function TicketThread({ ticket, title, disabled, onReload, onReply }: TicketThreadProps) {
  const { support: t } = useTexts(accountTexts);
  // The id is part of the name, so each ticket keeps its own draft: ticket 7 uses "reply 7".
  const [reply, setReply, noteSent] = useUnsentText(`reply ${ticket.id}`);

  function send(event: FormEvent) {
    event.preventDefault();
    // noteSent goes along uncalled; the draft has to outlast a reply that was refused.
    onReply(ticket, reply.trim(), noteSent);
  }

  // A reply whose author is not 'support' is labelled as the user's own. Reloading stays possible
  // on a closed ticket, where the form is gone.
  return (
    <section className="hv-account__thread" aria-label={t.details}>
      <h4 className="hv-head__title">{title}</h4>
      <p className="hv-account__message">{ticket.message}</p>
      {ticket.replies.map(({ id, author, message }) => (
        <div key={id}>
          <span className="hvi-label">{author === 'support' ? t.support : t.me}</span>
          <p className="hv-account__message">{message}</p>
        </div>
      ))}
      <Button variant="ghost" size="sm" disabled={disabled} onClick={onReload}>
        {t.reload}
      </Button>
      {ticket.status !== 'closed' && (
        <form className="hv-account__form" onSubmit={send}>
          <TextAreaField
            label={t.reply}
            required
            minLength={5}
            maxLength={20_000}
            rows={3}
            value={reply}
            onChange={({ target }) => setReply(target.value)}
          />
          <Button type="submit" variant="secondary" disabled={disabled}>
            {t.sendReply}
          </Button>
        </form>
      )}
    </section>
  );
}
