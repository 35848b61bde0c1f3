import { Component, type ReactNode } from 'react';

interface Props {
  children: ReactNode;
  /** Stands in for what can't be drawn. Without it, that is left out until it changes. */
  fallback?: (retry: () => void) => ReactNode;
}

/** Services may answer in a form that nobody expects. What fails to be drawn ends here and leaves the rest alone. */
export class ErrorBoundary extends Component<Props, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidUpdate({ children }: Props) {
    if (this.state.failed && !this.props.fallback && children !== this.props.children) {
      this.setState({ failed: false });
    }
  }

  override render() {
    const { children, fallback } = this.props;
    return this.state.failed ? fallback?.(() => this.setState({ failed: false })) : children;
  }
}
