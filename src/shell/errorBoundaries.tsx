import { Component, type ErrorInfo, type ReactNode } from 'react';
import { pickLocaleText } from '../platform';

interface Failure {
  error: unknown;
  stack?: string;
}

/** The last guard: whatever failed, the user reads what happened and can start again. */
export class FatalErrorBoundary extends Component<{ children: ReactNode }, { failure: Failure | null }> {
  override state: { failure: Failure | null } = { failure: null };

  static getDerivedStateFromError(error: unknown) {
    return { failure: { error } };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    console.error('[FatalErrorBoundary]', error, componentStack);
    this.setState({ failure: { error, stack: componentStack ?? '' } });
  }

  override render() {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    return (
      <div className="hv-fatal" role="alert">
        {/* The texts are chosen here, since the localisation provider may be what failed. */}
        <h1>{pickLocaleText('문제가 발생했습니다', 'Something went wrong')}</h1>
        <p>
          {pickLocaleText(
            '화면을 그리지 못했습니다. 저장된 자료는 이 기기에 그대로 있습니다.',
            'The screen could not be drawn. Your saved data is safe on this device.',
          )}
        </p>
        <pre>{`${failure.error}\n${failure.stack ?? ''}`}</pre>
        <button type="button" className="btn btn-danger" onClick={() => location.reload()}>
          {pickLocaleText('다시 불러오기', 'Reload')}
        </button>
      </div>
    );
  }
}

interface FeatureErrorBoundaryProps {
  featureId: string;
  /** Runs before the screen is drawn again, so that a failed load can be forgotten. */
  onRetry?(): void;
  children: ReactNode;
}

/** A failing screen leaves every other one usable. */
export class FeatureErrorBoundary extends Component<FeatureErrorBoundaryProps, { failure: Failure | null }> {
  override state: { failure: Failure | null } = { failure: null };

  static getDerivedStateFromError(error: unknown) {
    return { failure: { error } };
  }

  override componentDidCatch(error: unknown, details: ErrorInfo) {
    console.error(`[FeatureErrorBoundary:${this.props.featureId}]`, error, details);
  }

  override componentDidUpdate(previous: FeatureErrorBoundaryProps) {
    if (previous.featureId !== this.props.featureId && this.state.failure) this.setState({ failure: null });
  }

  override render() {
    const { featureId, onRetry, children } = this.props;
    const { failure } = this.state;
    if (!failure) return children;
    const { error } = failure;
    return (
      <div className="hvi-empty" role="alert">
        <h2>{pickLocaleText('이 화면을 표시하지 못했습니다.', 'We could not display this screen.')}</h2>
        <p>
          {pickLocaleText(
            `${featureId} 기능에서 오류가 발생했습니다. 다시 시도하거나 다른 메뉴로 이동할 수 있습니다.`,
            `An error occurred in ${featureId}. You can try again or go to another menu.`,
          )}
        </p>
        <pre className="hv-error-detail">{error instanceof Error ? error.message : String(error)}</pre>
        <button
          type="button"
          className="btn btn-secondary"
          onClick={() => {
            onRetry?.();
            this.setState({ failure: null });
          }}
        >
          {pickLocaleText('다시 시도', 'Try again')}
        </button>
      </div>
    );
  }
}
