import type { Ref } from 'react';

export interface PageHandle {
  /** Hands a record to the page, which hears it as a `message` event with JSON text; never to one of another origin. */
  send(message: unknown): void;
}

export interface PageSource {
  /** A whole page's markup. Nothing in it leads to another page. */
  html?: string;
  /** Or the address of one. */
  url?: string;
  /** Only for pages of our own: what hospitals send is shown, not run. */
  scripts?: boolean;
  /** It doesn't scroll by itself, so that a drag on it moves the screen around it. */
  still?: boolean;
  /** What a screen reader calls the page. */
  label?: string;
  ref?: Ref<PageHandle>;
}

/** What the device's web view has to do. */
export interface WebPageProps extends PageSource {
  hear?(text: string): void;
  /** The markup given last is on the screen; its pictures may still come. */
  drawn(): void;
  /** Tells the page's address, which may have changed; not in a browser, which keeps it to itself. */
  loaded(address?: string): void;
  failed(): void;
  /** The page has gone: the device has thrown it away to save memory, or another took its place. */
  lost(): void;
}
