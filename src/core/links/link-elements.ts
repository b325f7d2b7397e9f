/**
 * Prepares the elements that stand for a link in a text of the backend, each with its address in the attribute `link`: URI-encoded in long
 * texts, and plain in messages. Afterwards it is plain, and shows where the element has no text of its own.
 */
export function completeLinkElements(content: ParentNode): void {
  for (const element of content.querySelectorAll('[link]')) {
    const address = plainAddress(element.getAttribute('link')!);
    element.setAttribute('link', address);
    if (!element.textContent?.trim() && !element.querySelector('img')) element.textContent = address;
  }
}

function plainAddress(link: string): string {
  // None of these is left in an encoded address.
  if (/[:/?#]/.test(link)) return link;
  try {
    return decodeURIComponent(link);
  } catch {
    return link;
  }
}
