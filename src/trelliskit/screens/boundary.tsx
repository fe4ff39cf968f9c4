import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { Component, type ReactNode } from 'react';
import { Button } from '../views';
import { MessageView } from './states';

interface ErrorBoundaryProps {
  children: ReactNode;
  /** Wraps the error message, for example in a page with a back button. */
  renderFrame?(message: ReactNode): ReactNode;
}

/** An error boundary that shows a message and a retry button when its children fail to render or to load. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    const { children, renderFrame } = this.props;
    if (!this.state.failed) return children;
    const retry = () => this.setState({ failed: false });
    const message = (
      <MessageView
        icon={CircleAlert}
        title="出错了，请稍候重试"
        action={<Button text="重新加载" kind="main" onPress={retry} />}
      />
    );
    return renderFrame ? renderFrame(message) : message;
  }
}
