/** The visible text of an element, with a blank between its pieces. Words that only reserve space are left out. */
export function shownText(element: HTMLElement) {
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const pieces: string[] = [];
  while (walker.nextNode()) {
    const { parentElement, nodeValue } = walker.currentNode;
    if (!parentElement?.closest('.invisible')) pieces.push(nodeValue!.replaceAll(/\s+/g, ' ').trim());
  }
  return pieces.filter(Boolean).join(' ');
}

/** The same text with whole prices: the raised sign and cents are pieces of their own, as in "$ 310 .00". */
export const textWithPrices = (element: HTMLElement) =>
  shownText(element).replaceAll(/\$ ([\d,]+)( \.)?/g, (_, dollars: string, point?: string) => `$${dollars}${point ? '.' : ''}`);
