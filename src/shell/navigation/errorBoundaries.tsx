import { Component, type ErrorInfo, type ReactNode } from 'react';
import { errorMessage, getCommonTexts, pickLocaleText } from '../../platform';

interface FatalState {
  failure: { error: unknown; stack: string } | null;
}

/** The last guard: whatever failed, the user reads what happened and can start again. */
export class FatalErrorBoundary extends Component<{ children: ReactNode }, FatalState> {
  override state: FatalState = { failure: null };

  static getDerivedStateFromError(error: unknown): FatalState {
    return { failure: { error, stack: '' } };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    console.error('[FatalErrorBoundary]', error, componentStack);
    this.setState({ failure: { error, stack: componentStack ?? '' } });
  }

  override render() {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    // Chosen without the localisation provider, which may be what failed.
    const texts = getCommonTexts();
    return (
      <main className="hv-fatal" role="alert">
        <h1 className="hvi-dialog__title">{texts.errorBoundaryTitle}</h1>
        <p>{texts.errorBoundaryDesc}</p>
        <pre className="hv-error-text">{`${failure.error}\n${failure.stack}`}</pre>
        <button type="button" className="btn btn-primary" onClick={() => location.reload()}>
          {texts.errorBoundaryRetry}
        </button>
      </main>
    );
  }
}

interface FeatureErrorBoundaryProps {
  featureId: string;
  /** Runs before the screen is drawn again, so that a failed load can be forgotten. */
  onRetry?(): void;
  /** For what works in the background: its failure is logged, and its place stays empty. */
  silent?: boolean;
  children: ReactNode;
}

interface FeatureState {
  featureId: string;
  failure: { error: unknown } | null;
}

/** A failing screen leaves every other one usable. */
export class FeatureErrorBoundary extends Component<FeatureErrorBoundaryProps, FeatureState> {
  override state: FeatureState = { featureId: this.props.featureId, failure: null };

  static getDerivedStateFromError(error: unknown): Partial<FeatureState> {
    return { failure: { error } };
  }

  static getDerivedStateFromProps({ featureId }: FeatureErrorBoundaryProps, state: FeatureState): FeatureState | null {
    return featureId === state.featureId ? null : { featureId, failure: null };
  }

  override componentDidCatch(error: unknown, details: ErrorInfo) {
    console.error(`[FeatureErrorBoundary:${this.props.featureId}]`, error, details);
  }

  private tryAgain = () => {
    this.props.onRetry?.();
    this.setState({ failure: null });
  };

  override render() {
    const { silent, children } = this.props;
    const { failure } = this.state;
    if (!failure) return children;
    if (silent) return null;
    return (
      <div className="hvi-empty" role="alert">
        <h2 className="hvi-empty__title">
          {pickLocaleText('이 화면을 표시하지 못했습니다.', 'We could not display this screen.')}
        </h2>
        <p className="hvi-empty__body">
          {pickLocaleText(
            '다시 시도하거나 다른 메뉴로 이동하세요. 저장한 자료는 그대로 있습니다.',
            'Try again or go to another menu. What you saved is still there.',
          )}
        </p>
        <pre className="hv-error-text">{errorMessage(failure.error)}</pre>
        <button type="button" className="btn btn-secondary" onClick={this.tryAgain}>
          {pickLocaleText('다시 시도', 'Try again')}
        </button>
      </div>
    );
  }
}
