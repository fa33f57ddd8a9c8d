import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { accountTexts } from '../../../i18n';
import { errorMessage, fillTextPlaceholders, isAbortError, pickTexts } from '../../../platform';
import type { Page } from '../../cloud/requests';
import {
  createVellicordTicket,
  createVellicordTicketDraft,
  listVellicordTickets,
  readVellicordTicket,
  replyToVellicordTicket,
  type SupportTicket,
  type TicketDraft,
} from '../../cloud/supportTickets';
import { VellicordApiError } from '../../cloud/vellicordError';

function ticketErrorText(error: unknown): string {
  const { changed, failed } = pickTexts(accountTexts).support;
  return error instanceof VellicordApiError && error.status === 412 ? changed : errorMessage(error) || failed;
}

/** The user's tickets on the service. One operation runs at a time; it ends with the network and with the view. */
export function useTickets(online: boolean) {
  const [page, setPage] = useState<Page<SupportTicket>>({ items: [] });
  const [opened, setOpened] = useState<SupportTicket | null>(null);
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState('');
  const [notice, setNotice] = useState('');
  const running = useRef<AbortController>(null);
  /** Sent again as it is after a failure, so that the service can tell the repeat. */
  const draft = useRef<TicketDraft>(null);

  /** What an operation gives is applied by the function that it returns, and only while somebody still wants it. */
  async function run(operation: (signal: AbortSignal) => Promise<() => void>): Promise<void> {
    if (!online || running.current) return;
    const controller = new AbortController();
    running.current = controller;
    setIsBusy(true);
    setError('');
    try {
      const apply = await operation(controller.signal);
      if (!controller.signal.aborted) apply();
    } catch (failure) {
      if (!controller.signal.aborted && !isAbortError(failure)) setError(ticketErrorText(failure));
    }
    if (running.current !== controller) return;
    running.current = null;
    setIsBusy(false);
  }

  const load = (newer?: Page<SupportTicket>) =>
    run(async (signal) => {
      const read = await listVellicordTickets({ after: newer?.next_after, signal });
      return () => setPage(newer ? { ...read, items: [...newer.items, ...read.items] } : read);
    });

  const start = useEffectEvent(() => void load());
  useEffect(() => {
    if (online) start();
    return () => {
      running.current?.abort();
      running.current = null;
      setIsBusy(false);
    };
  }, [online]);

  return {
    page,
    opened,
    isBusy,
    error,
    notice,
    refresh: () => load(),
    loadOlder: () => load(page),

    create(subject: string, message: string, onSaved: () => void) {
      setNotice('');
      return run(async (signal) => {
        if (draft.current?.subject !== subject || draft.current.message !== message)
          draft.current = createVellicordTicketDraft(subject, message);
        const saved = await createVellicordTicket(draft.current, { signal });
        return () => {
          draft.current = null;
          setPage(({ items, ...rest }) => ({ ...rest, items: [saved, ...items.filter(({ id }) => id !== saved.id)] }));
          setNotice(fillTextPlaceholders(pickTexts(accountTexts).support.saved, { id: saved.id }));
          onSaved();
        };
      });
    },

    open: (id: string) =>
      run(async (signal) => {
        const ticket = await readVellicordTicket(id, { signal });
        return () => setOpened(ticket);
      }),

    reply: (ticket: SupportTicket, message: string, onSent: () => void) =>
      run(async (signal) => {
        const answered = await replyToVellicordTicket(ticket, message, { signal });
        return () => {
          setOpened(answered);
          setPage(({ items, ...rest }) => ({
            ...rest,
            items: items.map((it) => (it.id === answered.id ? answered : it)),
          }));
          onSent();
        };
      }),
  };
}
