import { CircleAlert, CircleCheck, Info, X } from 'lucide-react';
import { useI18n } from '../../platform';
import { removeToast, type ToastItem, useToasts } from './toastQueue';

const ICONS = { success: CircleCheck, error: CircleAlert, warning: Info, info: Info };

function Toast({ toast: { id, title, message, type = 'info', actionText, onAction } }: { toast: ToastItem }) {
  const { t } = useI18n();
  const Icon = ICONS[type] ?? Info;
  return (
    <div className={`app-toast${type === 'error' ? ' app-toast--error' : ''}`}>
      <Icon size={18} aria-hidden />
      <b className="app-toast__title">{title}</b>
      <button
        type="button"
        className="btn btn-ghost btn-icon btn-sm app-toast__close"
        aria-label={t.common.close}
        onClick={() => removeToast(id)}
      >
        <X size={16} aria-hidden />
      </button>
      {message && <p className="app-toast__text">{message}</p>}
      {actionText && onAction && (
        <button
          type="button"
          className="btn btn-secondary btn-sm app-toast__action"
          onClick={() => {
            removeToast(id);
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
  return (
    <div className="app-toasts" role="status" aria-live="polite">
      {toasts.map((toast) => (
        <Toast key={toast.id} toast={toast} />
      ))}
    </div>
  );
}
