import type { Ref } from 'react';

export interface WebPageHandle {
  /**
   * Sends a message to the page as a `message` event with JSON text. If the page was opened by `url` and has since
   * navigated to another site, the message is not delivered.
   */
  send(message: unknown): void;
}

/** The props that `HtmlView` and `WebPage` have in common. */
export interface SharedWebPageProps {
  /** The HTML of a complete page. Navigation from this page to other pages is blocked. */
  html?: string;
  /** The URL of the page, as an alternative to `html`. */
  url?: string;
  /**
   * Enables JavaScript.
   * Warning: scripts in a hospital's HTML must never run, and `createHtmlPage` (in `htmlView.tsx`) does not block them.
   * Before you set this prop for such HTML, add a Content Security Policy that blocks the hospital's scripts.
   */
  javaScriptEnabled?: boolean;
  /** Disables the page's own scrolling, so that a drag scrolls the surrounding screen. Has no effect in a browser. */
  disableScroll?: boolean;
  /** The page's accessibility label. */
  label?: string;
  ref?: Ref<WebPageHandle>;
}

/** The props of `WebPage`, shared by its native implementation and its `.web` variant. */
export interface WebPageProps extends SharedWebPageProps {
  onMessage?(text: string): void;
  /** Called when the most recent `html` is on screen. Its images may still be loading. */
  onRender(): void;
  /** Called with the page's current URL when the page has loaded. The browser version of `WebPage` passes no URL. */
  onLoad(url?: string): void;
  onError(): void;
  /**
   * Called when the page must be reloaded. This happens if the system ends the web view's process, or if the web view
   * navigates away from the page supplied in `html`.
   */
  onReloadNeeded(): void;
}
