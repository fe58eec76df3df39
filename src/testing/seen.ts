/** What can be seen, without the words that only keep their place. */
export function seen(element: HTMLElement) {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  let all = '';
  while (texts.nextNode()) if (!texts.currentNode.parentElement?.closest('.invisible')) all += ` ${texts.currentNode.textContent}`;
  return all.replaceAll(/[\s\u00a0]+/g, ' ').trim();
}
