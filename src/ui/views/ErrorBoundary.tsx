import { Component, type ReactNode } from 'react';

interface Props {
  children: ReactNode;
  /** Replaces children that fail to render. Without it, nothing is shown until the children change. */
  fallback?: (retry: () => void) => ReactNode;
}

/** Keeps the rest of the screen working if its children fail to render, for example after an unexpected response. */
export class ErrorBoundary extends Component<Props, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  /** Retries when the children have changed, unless the fallback lets the shopper retry. */
  override componentDidUpdate({ children: previousChildren }: Props) {
    const { children, fallback } = this.props;
    if (this.state.failed && !fallback && children !== previousChildren) this.setState({ failed: false });
  }

  override render() {
    const { children, fallback } = this.props;
    return this.state.failed ? fallback?.(() => this.setState({ failed: false })) : children;
  }
}
