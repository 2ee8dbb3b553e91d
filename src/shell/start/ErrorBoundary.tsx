/*
 * Catches what its children throw while rendering, keeps it as state and shows a fallback until
 * `resetError` clears it. The children are then mounted anew, and a further error leads back to
 * the fallback.
 */
import { Component, type ComponentType, type ErrorInfo, type PropsWithChildren } from 'react';
import { ErrorFallback, type ErrorFallbackProps } from './ErrorFallback';

type Props = PropsWithChildren<{
  FallbackComponent?: ComponentType<ErrorFallbackProps>;
  onError?: (error: Error, componentStack: string) => void;
}>;

type State = { error: Error | null };

/** Shows one error screen in place of its children when rendering any of them fails. */
export class ErrorBoundary extends Component<Props, State> {
  override state: State = { error: null };

  static getDerivedStateFromError(thrown: unknown): State {
    // Any value can be thrown. Wrapping it keeps `error` truthy, even for a thrown `undefined`,
    // which would otherwise look like no error.
    return { error: thrown instanceof Error ? thrown : new Error(String(thrown)) };
  }

  override componentDidCatch(error: Error, info: ErrorInfo): void {
    this.props.onError?.(error, info.componentStack ?? '');
  }

  resetError = (): void => this.setState({ error: null });

  override render() {
    const { children, FallbackComponent = ErrorFallback } = this.props;
    const { error } = this.state;
    return error ? <FallbackComponent error={error} resetError={this.resetError} /> : children;
  }
}
