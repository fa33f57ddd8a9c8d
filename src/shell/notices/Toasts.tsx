import { CircleAlert, CircleCheck, Info, X } from 'lucide-react';
import { type LastingNotice, type NotifyDetail, useI18n, useLastingNotices, withdrawNotice } from '../../platform';
import { removeToast, useToasts } from './toastQueue';

const ICONS = { success: CircleCheck, error: CircleAlert, warning: Info, info: Info };

function Toast({ title, message, type = 'info', actionText, onAction, onClose }: NotifyDetail & LastingNotice) {
  const { t } = useI18n();
  const Icon = ICONS[type] ?? Info;
  return (
    <div className={`app-toast${type === 'error' ? ' app-toast--error' : ''}`}>
      <Icon size={18} aria-hidden />
      <b className="app-toast__title">{title}</b>
      {onClose && (
        <button
          type="button"
          className="btn btn-ghost btn-icon btn-sm app-toast__close"
          aria-label={t.common.close}
          onClick={onClose}
        >
          <X size={16} aria-hidden />
        </button>
      )}
      {message && <p className="app-toast__text">{message}</p>}
      {actionText && onAction && (
        <button
          type="button"
          className="btn btn-secondary btn-sm app-toast__action"
          onClick={() => {
            onClose?.();
            onAction();
          }}
        >
          {actionText}
        </button>
      )}
    </div>
  );
}

export function Toasts() {
  const toasts = useToasts((state) => state.toasts);
  const notices = useLastingNotices();
  return (
    <div className="app-toasts" role="status" aria-live="polite">
      {Object.entries(notices).map(([name, { onClose, ...notice }]) => {
        const close = () => {
          withdrawNotice(name);
          onClose?.();
        };
        return <Toast key={name} {...notice} onClose={onClose && close} />;
      })}
      {/* A repeated one has a new id, but stays the same element under a press. */}
      {toasts.map((toast) => (
        <Toast key={JSON.stringify([toast.title, toast.message])} {...toast} onClose={() => removeToast(toast.id)} />
      ))}
    </div>
  );
}
