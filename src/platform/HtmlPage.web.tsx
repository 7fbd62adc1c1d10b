import type { HtmlPageProps } from './HtmlPage';

/**
 * Without `allow-same-origin`, the document is a stranger's: it can't read the session from this page's storage. Another
 * text gets a frame of its own: in the same one, it would be another page in the browser's history.
 */
export const HtmlPage = ({ html, title, onLoadEnd }: HtmlPageProps) => (
  <iframe
    key={html}
    srcDoc={html}
    title={title}
    sandbox="allow-scripts"
    onLoad={onLoadEnd}
    style={{ display: 'block', width: '100%', height: '100%', border: 0 }}
  />
);
