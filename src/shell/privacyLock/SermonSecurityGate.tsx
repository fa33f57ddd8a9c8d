import './privacyLock.css';
import { Fingerprint, LockKeyhole, type LucideIcon, RectangleEllipsis, ScanFace, Waypoints } from 'lucide-react';
import { type FormEvent, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { appLockTexts } from '../../i18n';
import {
  type AppLockConfig,
  authenticateBiometric,
  markAppUnlocked,
  useModalLayer,
  useTexts,
  verifySecret,
} from '../../platform';
import { useAppLockState } from './lockState';
import { PatternPad } from './PatternPad';

type Method = 'face' | 'fingerprint' | 'password' | 'pattern';

const METHOD_ICONS: Record<Method, LucideIcon> = {
  face: ScanFace,
  fingerprint: Fingerprint,
  password: RectangleEllipsis,
  pattern: Waypoints,
};

/** Only what the user has set up completely can open the lock. */
function offeredMethods(config: AppLockConfig): Method[] {
  const ready: Record<Method, boolean> = {
    face: config.faceEnabled,
    fingerprint: config.fingerprintEnabled,
    password: Boolean(config.passwordHash && config.passwordSalt),
    pattern: Boolean(config.patternHash && config.patternSalt),
  };
  return (['face', 'fingerprint', 'password', 'pattern'] as const).filter((method) => ready[method]);
}

function LockScreen({ config }: { config: AppLockConfig }) {
  const texts = useTexts(appLockTexts);
  // Takes the focus, and gives it back to where the user was. Only unlocking closes it.
  const layer = useModalLayer<HTMLDialogElement>(() => {});
  // The browser's own modal dialogs make everything else inert, whatever its level. So the lock is one too, the last opened.
  const cover = () => layer.current?.showModal();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, and before the layer looks for the focus.
  useLayoutEffect(cover, []);
  const hasOnlyPassword = offeredMethods(config).join() === 'password';
  const [panel, setPanel] = useState<'home' | 'password' | 'pattern'>(hasOnlyPassword ? 'password' : 'home');
  const [error, setError] = useState('');

  const open = (next: typeof panel) => {
    setError('');
    setPanel(next);
  };

  async function choose(method: Method) {
    if (method === 'password' || method === 'pattern') {
      open(method);
      return;
    }
    setError('');
    const result = await authenticateBiometric(method);
    if (result === 'ok') markAppUnlocked();
    else if (result !== 'canceled') setError(result === 'unavailable' ? texts.unavailable : texts.failed);
  }

  async function check(kind: 'password' | 'pattern', secret: string) {
    const [hash, salt] = [config[`${kind}Hash` as const], config[`${kind}Salt` as const]];
    if (await verifySecret(secret, hash, salt)) markAppUnlocked();
    else setError(kind === 'password' ? texts.wrongPassword : texts.wrongPattern);
  }

  function checkPassword(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    const entry = new FormData(event.currentTarget).get('password');
    event.currentTarget.reset();
    void check('password', String(entry ?? ''));
  }

  return (
    // A second Escape closes a dialog that refused the first.
    <dialog
      ref={layer}
      className="hv-lock"
      aria-labelledby="hv-lock-title"
      onCancel={(event) => event.preventDefault()}
      onClose={cover}
    >
      <LockKeyhole className="hv-lock__picture" size={40} strokeWidth={1.5} aria-hidden />
      <h1 className="hv-lock__title" id="hv-lock-title">
        {texts.gateTitle}
      </h1>
      <div className="hv-lock__panel">
        {panel === 'home' && (
          <>
            <p className="hv-muted">{texts.gateHint}</p>
            {offeredMethods(config).map((method) => {
              const Icon = METHOD_ICONS[method];
              return (
                <button type="button" key={method} className="btn btn-secondary btn-xl" onClick={() => choose(method)}>
                  <Icon size={20} aria-hidden />
                  {texts[method]}
                </button>
              );
            })}
          </>
        )}
        {panel === 'password' && (
          <form className="hv-lock__panel" onSubmit={checkPassword}>
            <label className="hvi-field">
              <span className="hvi-label">{texts.enterPassword}</span>
              <input className="hvi-input" name="password" type="password" autoComplete="current-password" autoFocus />
            </label>
            <button type="submit" className="btn btn-primary btn-lg">
              {texts.confirm}
            </button>
          </form>
        )}
        {panel === 'pattern' && (
          <>
            <p className="hv-muted">{texts.drawPattern}</p>
            <PatternPad label={texts.pattern} onComplete={(pattern) => check('pattern', pattern)} />
          </>
        )}
        {panel !== 'home' && !hasOnlyPassword && (
          <button type="button" className="btn btn-ghost" onClick={() => open('home')}>
            {texts.back}
          </button>
        )}
        {error && (
          <p className="hvi-error" role="alert">
            {error}
          </p>
        )}
      </div>
    </dialog>
  );
}

/** Stands in front of everything while the app is locked. */
export function SermonSecurityGate() {
  const { config, locked } = useAppLockState();
  return locked && config ? createPortal(<LockScreen config={config} />, document.body) : null;
}
