import { WebView } from 'react-native-webview';

export interface HtmlPageProps {
  /** A complete document, with all it needs in it. */
  html: string;
  /** For screen readers. */
  title: string;
  /** Also when it failed. */
  onLoadEnd: () => void;
}

/** A document within the app. Its scripts run, and reach nothing of the app's. */
export const HtmlPage = ({ html, title, onLoadEnd }: HtmlPageProps) => (
  <WebView
    source={{ html }}
    originWhitelist={['*']}
    setSupportMultipleWindows={false}
    nestedScrollEnabled
    accessibilityLabel={title}
    onLoadEnd={onLoadEnd}
    style={{ backgroundColor: 'transparent' }}
  />
);
