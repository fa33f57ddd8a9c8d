import { accountTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';

const DEFAULT_MINUTES = 15;

/** Explains why nobody can sign in for a while, and for how long. */
export function SignInPauseNotice({ retryAfterSeconds }: { retryAfterSeconds?: number }) {
  const { pause } = useTexts(accountTexts);
  const minutes = retryAfterSeconds === undefined ? DEFAULT_MINUTES : Math.max(1, Math.ceil(retryAfterSeconds / 60));
  return (
    <div className="hvi-note hvi-note--warn hv-account__pause">
      <strong>{pause.title}</strong>
      <p>{pause.body}</p>
      <p>{fillTextPlaceholders(pause.next, { minutes })}</p>
    </div>
  );
}
