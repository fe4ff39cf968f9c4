export function add<Tag extends keyof HTMLElementTagNameMap>(
  to: Element,
  tag: Tag,
  text = '',
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  element.textContent = text;
  to.append(element);
  return element;
}

/** Adds a link to the first page of the browser version. */
export function addHomeLink(to: Element): void {
  const link = add(to, 'a', '‹ 返回首页');
  link.href = '/';
  link.className = 'home';
}

/**
 * Adds a link for each choice. The link whose value equals `now` is marked as current. `fieldsFor` converts a choice's
 * value to the link's query parameters.
 */
export function addLinks(
  to: Element,
  choices: Record<string, string>,
  now: string,
  fieldsFor: (value: string) => Record<string, string>,
): void {
  for (const [value, text] of Object.entries(choices)) {
    const link = add(to, 'a', text);
    link.href = `?${new URLSearchParams(fieldsFor(value))}`;
    if (value === now) link.setAttribute('aria-current', 'true');
  }
}
