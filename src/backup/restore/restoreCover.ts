import './restoreCover.css';
import { backupTexts } from '../../i18n';
import { pickTexts } from '../../platform';

interface WayOut {
  label: string;
  run(): Promise<unknown>;
  /** Loading again would only lead back to the same page. */
  failure: string;
}

/** Above everything, and no key or click reaches the app. It needs no screen, so none can take it away. */
export function coverApp(text: string) {
  const line = Object.assign(document.createElement('p'), { role: 'status', textContent: text });
  const cover = Object.assign(document.createElement('dialog'), { className: 'hv-restore-cover' });
  const spinner = Object.assign(document.createElement('span'), { className: 'hvi-spinner' });
  cover.setAttribute('closedby', 'none');
  cover.addEventListener('cancel', (event) => event.preventDefault());
  cover.append(spinner, line);
  document.body.append(cover);
  cover.showModal();
  const keepKey = (event: Event) => event.stopPropagation();
  window.addEventListener('keydown', keepKey, true);
  // A restore also brings back the language.
  const { reload } = pickTexts(backupTexts);
  const bar = Object.assign(document.createElement('progress'), { ariaLabel: text });
  return {
    /** `share` goes up to 1. */
    showProgress(share: number) {
      bar.value = share;
      spinner.replaceWith(bar);
    },
    remove() {
      window.removeEventListener('keydown', keepKey, true);
      cover.remove();
    },
    /** `wayOut`: what the user may do first where loading again alone doesn't help. */
    offerReload(message: string, wayOut?: WayOut) {
      spinner.remove();
      bar.remove();
      line.textContent = message;
      function offer(label: string, kind: 'primary' | 'ghost', press: () => unknown) {
        const button = document.createElement('button');
        Object.assign(button, { className: `btn btn-${kind} btn-md`, textContent: label });
        button.addEventListener('click', press);
        cover.append(button);
        return button;
      }
      offer(reload, 'primary', () => location.reload()).focus();
      if (wayOut)
        offer(wayOut.label, 'ghost', () =>
          wayOut.run().then(
            () => location.reload(),
            (error) => {
              console.warn('[restore]', error);
              line.textContent = wayOut.failure;
            },
          ),
        );
    },
  };
}
