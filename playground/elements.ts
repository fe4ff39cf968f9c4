export function addElement<Tag extends keyof HTMLElementTagNameMap>(
  parent: Element,
  tag: Tag,
  text = '',
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  element.textContent = text;
  parent.append(element);
  return element;
}

/** Adds a link to the first page of the browser version. */
export function addHomeLink(to: Element): void {
  const link = addElement(to, 'a', '‹ 返回首页');
  link.href = '/';
  link.className = 'home';
}

/**
 * Adds a link for each choice. The link whose value equals `currentValue` is marked as current. `queryFor` converts a
 * choice's value to the link's query parameters.
 */
export function addLinks(
  parent: Element,
  choices: Record<string, string>,
  currentValue: string,
  queryFor: (value: string) => Record<string, string>,
): void {
  for (const [value, text] of Object.entries(choices)) {
    const link = addElement(parent, 'a', text);
    link.href = `?${new URLSearchParams(queryFor(value))}`;
    if (value === currentValue) link.setAttribute('aria-current', 'true');
  }
}
