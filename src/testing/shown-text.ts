/** What can be read on an element, piece by piece with a blank between. Words that only keep a place are left out. */
export function shownText(element: HTMLElement) {
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const pieces: string[] = [];
  while (walker.nextNode()) {
    const { parentElement, nodeValue } = walker.currentNode;
    if (!parentElement?.closest('.invisible')) pieces.push(nodeValue!.replaceAll(/\s+/g, ' ').trim());
  }
  return pieces.filter(Boolean).join(' ');
}
