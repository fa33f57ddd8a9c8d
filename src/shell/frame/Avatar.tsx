import { useUserName } from './useUserName';

/** The first letter of the user's name, beside a text that says what it opens. */
export function Avatar() {
  const [initial = 'H'] = useUserName();
  return (
    <span className="hv-avatar" aria-hidden>
      {initial}
    </span>
  );
}
