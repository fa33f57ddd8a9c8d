import { Check } from 'lucide-react';
import { wordsNow } from '../platform';
import type { ImportOutcome } from './useImportScreen';

/** Names with their values, side by side; those without a value are left out. */
export const Facts = ({ facts }: { facts: readonly (readonly [string, string | number | undefined])[] }) => (
  <dl className="hv-import__facts">
    {facts.map(
      ([name, value]) =>
        Boolean(value) && (
          <div key={name}>
            <dt>{name}</dt>
            <dd>{typeof value === 'number' ? value.toLocaleString() : value}</dd>
          </div>
        ),
    )}
  </dl>
);

export const NamedLine = ({ name, text }: { name: string; text?: string }) =>
  text ? <p className="hvi-hint">{`${name}: ${text}`}</p> : null;

export const OutcomeLines = ({ error, message }: ImportOutcome) => (
  <>
    {error && (
      <p className="hvi-note hvi-note--bad" role="alert">
        {wordsNow(error)}
      </p>
    )}
    {message && (
      <p className="hvi-note" role="status">
        <Check size={16} aria-hidden /> {wordsNow(message)}
      </p>
    )}
  </>
);
