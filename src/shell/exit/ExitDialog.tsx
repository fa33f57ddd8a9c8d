/*
 * Asks before the app ends and shows how the ending goes, in a portal on the document body. Phase,
 * saved flag and error all come from the `useExit` store: the buttons only call `cancelExit` and
 * `confirmExit`, and the panel redraws from what these write there.
 */
import { LogOut } from 'lucide-react';
import { createPortal } from 'react-dom';
import { phonePlatform, useI18n, useModalLayer } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { cancelExit, confirmExit, useExit } from './exit';

function ExitPanel() {
  const { t } = useI18n();
  // "left" has no branch of its own and falls into the one with the question. There `error` holds
  // the request to close the tab, confirming tries `window.close()` again and cancelling reloads
  // the page. `saved` tells that request from a real failure, so it is drawn as a plain note and
  // not as a bad one.
  const { phase, saved, error } = useExit();
  // Once the clean-up runs, nothing calls it off.
  const panel = useModalLayer<HTMLElement>(() => phase === 'confirm' && cancelExit());
  const texts = t.common;
  return (
    <section
      ref={panel}
      className="hvi-dialog"
      role="dialog"
      aria-modal="true"
      aria-label={texts.exitConfirmTitle}
      tabIndex={-1}
    >
      {phase === 'closing' ? (
        <div className="hv-exit__closing" role="status">
          <span className="hvi-spinner" aria-hidden />
          <h2 className="hvi-dialog__title">{texts.exitClosingTitle}</h2>
          <p className="hv-muted">{texts.exitClosingDesc}</p>
          {saved && <Badge text={texts.exitSecured} tone="ok" />}
        </div>
      ) : (
        <>
          <div className="hvi-dialog__head">
            <LogOut className="hvi-flip" size={20} aria-hidden />
            <h2 className="hvi-dialog__title">{texts.exitConfirmTitle}</h2>
          </div>
          <div className="hvi-dialog__body">
            <p>{phonePlatform() === 'ios' ? texts.iosExitConfirmDesc : texts.exitConfirmDesc}</p>
            {saved && <Badge text={texts.exitSecured} tone="ok" />}
            {error && (
              <p className={saved ? 'hvi-note' : 'hvi-note hvi-note--bad'} role="alert">
                {error}
              </p>
            )}
          </div>
          <div className="hvi-dialog__foot">
            <Button variant="secondary" onClick={cancelExit}>
              {texts.exitCancel}
            </Button>
            <Button data-autofocus onClick={confirmExit}>
              {texts.exitConfirm}
            </Button>
          </div>
        </>
      )}
    </section>
  );
}

/** Asks before the app ends, and tells how the ending goes. */
export function ExitDialog() {
  // Selecting a boolean keeps the change from "confirm" to "closing" from redrawing this part;
  // `false` draws nothing and unmounts the panel.
  const shown = useExit(({ phase }) => phase !== 'hidden');
  return (
    shown &&
    createPortal(
      <div className="hvi-scrim hvi-scrim--exit">
        <ExitPanel />
      </div>,
      document.body,
    )
  );
}
