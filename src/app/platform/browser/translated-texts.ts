/** A text of the app, what it said, and the `<font>` element that shows its translation. */
interface Translation {
  readonly text: Text;
  readonly original: string;
  readonly font: Element;
}

/** Both the text and its `<font>` lead to the translation. */
const translations = new WeakMap<Node, Translation>();
/** Texts that have changed after the translator may have read them. */
const changedTexts = new WeakSet<Node>();

/**
 * Keeps the page up to date while a browser translates it. Translators put a `<font>` element in place of each text. Angular would go on
 * writing into the old text, which nobody sees any more, and fail when it inserts something before it. So the old text stays in the page,
 * empty, in front of its translation. When Angular changes it, it replaces the translation, and the translator reads it again.
 */
export function keepTranslationsCurrent() {
  const fonts = document.getElementsByTagName('font');
  let isTranslated = false;
  const observer = new MutationObserver((records) => {
    // The app itself has no `<font>`. Without a translator, nothing else needs a closer look, which would take time.
    isTranslated ||= fonts.length > 0;
    // A translator puts its `<font>` in place of a text at one go. Some extensions only add it beside the text, which the app may remove later.
    const added = new Set(isTranslated ? records.flatMap(({ addedNodes }) => [...addedNodes]) : []);
    for (const record of records) {
      if (record.type === 'characterData') followText(record);
      else if (isTranslated) followNodes(record, added);
    }
    // Forgets the changes that were just made here.
    observer.takeRecords();
  });
  observer.observe(document.body, { childList: true, characterData: true, characterDataOldValue: true, subtree: true });
  return observer;
}

function followText({ target, oldValue }: MutationRecord) {
  const translation = translations.get(target);
  if (translation) end(translation);
  // An empty text is only getting its first content.
  else if (oldValue) changedTexts.add(target);
}

function followNodes({ addedNodes, removedNodes, previousSibling, nextSibling }: MutationRecord, added: ReadonlySet<Node>) {
  const isNewTranslation = (node: Node | null | undefined): node is Element =>
    node?.nodeName === 'FONT' && added.has(node) && !!node.parentNode && !translations.has(node);
  for (const node of removedNodes) {
    const font = node instanceof Text && !node.parentNode && [addedNodes[0], previousSibling, nextSibling].find(isNewTranslation);
    if (font) begin(node, font);
    else settle(node);
  }
  // While a part of the page is out of the document, its texts change unnoticed.
  for (const node of addedNodes) if (node instanceof Element) node.querySelectorAll('font').forEach(settle);
}

function begin(text: Text, font: Element) {
  const earlier = translations.get(text);
  earlier?.font.remove();
  // This may be the translation of what the text said before.
  if (changedTexts.delete(text)) return font.replaceWith(text);
  const translation = { text, original: earlier?.original ?? text.data, font };
  translations.set(text, translation).set(font, translation);
  font.before(text);
  text.data = '';
}

/** Angular may have moved the text, or removed it to show it again later. The translator may have taken its translation back. */
function settle(node: Node) {
  const translation = translations.get(node);
  if (!translation) return;
  const { text, original, font } = translation;
  if (!text.data && text.parentNode && font.parentNode) {
    if (text.nextSibling !== font) text.after(font);
    return;
  }
  text.data ||= original;
  end(translation);
}

function end({ text, font }: Translation) {
  translations.delete(text);
  translations.delete(font);
  if (!text.parentNode) return font.remove();
  text.after(font);
  font.replaceWith(text);
}
