import { CircleAlert, CircleCheck, Info, X } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import {
  classNames,
  type LastingNotice,
  type NotifyDetail,
  putNoticeAway,
  useI18n,
  useLastingNotices,
  useMediaQuery,
  withdrawNotice,
} from '../../platform';
import { removeToast, type ToastItem, useToasts } from './toastQueue';
import { useRoomForQuestions } from './useRoomForQuestions';

const SHOWN_MS = 8000;
/** A dialog that tells of its success is gone a moment later, and its message needn't stand beside it. */
const DIALOG_CLOSES_MS = 200;

/** Here one that stays would lie on controls, wherever it stood. */
const SMALL_WINDOW = '(max-width: 599px), (max-height: 499px)';

const ICONS = { success: CircleCheck, error: CircleAlert, warning: Info, info: Info };

interface ToastProps extends NotifyDetail {
  className?: string;
  onClose(): void;
}

function Toast({ title, message, type = 'info', actionText, onAction, className, onClose }: ToastProps) {
  const { t } = useI18n();
  const Icon = ICONS[type] ?? Info;
  return (
    <div className={classNames('app-toast', type === 'error' && 'app-toast--error', className)}>
      <Icon size={18} aria-hidden />
      <b className="app-toast__title">{title}</b>
      <button
        type="button"
        className="btn btn-ghost btn-icon btn-sm app-toast__close"
        aria-label={t.common.close}
        onClick={onClose}
        // A finger that swipes it: the browser takes the touch for scrolling.
        onPointerCancel={onClose}
      >
        <X size={16} aria-hidden />
      </button>
      {message && <p className="app-toast__text">{message}</p>}
      {actionText && onAction && (
        <button
          type="button"
          className="btn btn-secondary btn-sm app-toast__action"
          onClick={() => {
            onClose();
            onAction();
          }}
        >
          {actionText}
        </button>
      )}
    </div>
  );
}

function PassingToast({ toast }: { toast: ToastItem }) {
  const { id } = toast;
  useEffect(() => {
    const end = setTimeout(() => removeToast(id), SHOWN_MS);
    return () => clearTimeout(end);
  }, [id]);
  return <Toast {...toast} onClose={() => removeToast(id)} />;
}

/**
 * Comes over everything, as others do. Once it has been shown as long as they are, a dialog goes before it, and in a
 * small window its mark stands for it.
 */
function LastingToast({ name, notice }: { name: string; notice: LastingNotice }) {
  const [isTold, setTold] = useState(false);
  const isSmall = useMediaQuery(SMALL_WINDOW);
  useEffect(() => {
    const told = setTimeout(() => setTold(true), SHOWN_MS);
    return () => clearTimeout(told);
  }, []);
  useEffect(() => {
    if (isTold && isSmall) putNoticeAway(name, true);
  }, [isTold, isSmall, name]);
  const close = () => {
    if (!notice.onClose) return putNoticeAway(name, true);
    withdrawNotice(name);
    notice.onClose();
  };
  return <Toast {...notice} className={isTold ? 'is-told' : undefined} onClose={close} />;
}

export default function Toasts() {
  const toasts = useToasts((state) => state.toasts);
  const notices = useLastingNotices();
  const list = useRef<HTMLDivElement>(null);
  const shown = [
    ...Object.keys(notices).filter((name) => !notices[name]?.isPutAway),
    ...toasts.map(({ id }) => String(id)),
  ];
  const before = useRef<readonly string[]>([]);
  useLayoutEffect(() => {
    // All stand where the newest has come, and don't leap when a dialog opens or closes.
    if (shown.some((name) => !before.current.includes(name))) {
      const place = () =>
        list.current?.classList.toggle('is-beside-dialog', document.querySelector('.hvi-scrim') !== null);
      place();
      setTimeout(place, DIALOG_CLOSES_MS);
    }
    before.current = shown;
  });
  useRoomForQuestions(list);
  return (
    <div ref={list} className="app-toasts" role="status" aria-live="polite">
      {Object.entries(notices).map(
        ([name, notice]) => !notice.isPutAway && <LastingToast key={name} name={name} notice={notice} />,
      )}
      {/* A repeated one has a new id, but stays the same element under a press. */}
      {toasts.map((toast) => (
        <PassingToast key={JSON.stringify([toast.title, toast.message])} toast={toast} />
      ))}
    </div>
  );
}
