import type { Page } from '@playwright/test';

/**
 * Translates the page as Chrome does: a moment after a text has appeared or changed, a `<font>` element with the translation takes its place.
 * The translation of "Total" is "Total~".
 */
export const translate = (page: Page) =>
  page.evaluate(() => {
    const font = (content: Node | string) => {
      const element = document.createElement('font');
      element.style.verticalAlign = 'inherit';
      element.append(content);
      return element;
    };
    const translateTexts = (root: Node) => {
      const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
      for (let text = texts.currentNode; text; text = texts.nextNode()!) {
        if (!(text instanceof Text) || !text.data.trim() || text.parentElement?.closest('font, script, style, [translate=no]')) continue;
        const translation = `${text.data}~`;
        setTimeout(() => {
          if (!text.parentNode) return;
          text.parentNode.insertBefore(font(font(translation)), text);
          text.parentNode.removeChild(text);
        }, 200);
      }
    };
    document.documentElement.classList.add('translated-ltr');
    translateTexts(document.body);
    new MutationObserver((records) => {
      for (const { target, addedNodes } of records) [...addedNodes, ...(target instanceof Text ? [target] : [])].forEach(translateTexts);
    }).observe(document.body, { childList: true, characterData: true, subtree: true });
  });
