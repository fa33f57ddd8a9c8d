import './restoreCover.css';
import { backupTexts } from '../../i18n';
import { pickTexts } from '../../platform';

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
    offerReload(message: string) {
      spinner.remove();
      bar.remove();
      line.textContent = message;
      const button = document.createElement('button');
      Object.assign(button, { className: 'btn btn-primary btn-md', textContent: reload });
      button.addEventListener('click', () => location.reload());
      cover.append(button);
      button.focus();
    },
  };
}
