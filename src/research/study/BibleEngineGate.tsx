import { type ReactNode, useEffect, useState } from 'react';
import { preloadStrongsLexicon } from '../../original';
import { errorMessage, pickLocaleText } from '../../platform';
import { FailureNote } from '../../platform/ui';
import { ensureKorvaneReady } from '../../scripture';

interface BibleEngineGateProps {
  loadingLabel?: string;
  blockUntilReady?: boolean;
  children: ReactNode;
}

/** Shows what needs the local Bible engine, or why that didn't start. */
export function BibleEngineGate({ loadingLabel, blockUntilReady = true, children }: BibleEngineGateProps) {
  const [state, setState] = useState<'starting' | 'ready' | { failure: string }>('starting');
  useEffect(() => {
    if (state === 'ready') preloadStrongsLexicon();
    if (state === 'starting')
      ensureKorvaneReady().then(
        () => setState('ready'),
        (error) => setState({ failure: errorMessage(error) }),
      );
  }, [state]);
  if (typeof state === 'object')
    return (
      <div className="hv-body hv-study-page">
        <FailureNote message={state.failure} onRetry={() => setState('starting')} />
      </div>
    );
  if (state === 'ready' || !blockUntilReady) return children;
  return (
    <p className="hv-line" role="status">
      <span className="hvi-spinner" />
      {loadingLabel ?? pickLocaleText('성경 자료 엔진 준비 중…', 'Preparing the Bible resource engine…')}
    </p>
  );
}
