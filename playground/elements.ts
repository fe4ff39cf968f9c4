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

/** Links to the other choices of a page, each by its value; the address takes up the one that is chosen. */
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
