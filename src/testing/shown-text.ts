/** What stands on an element, piece by piece with a blank between. */
export function shownText(element: HTMLElement) {
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const pieces: string[] = [];
  while (walker.nextNode()) pieces.push(walker.currentNode.nodeValue!.replaceAll(/\s+/g, ' ').trim());
  return pieces.filter(Boolean).join(' ');
}
