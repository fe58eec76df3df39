const PICTURE = /!\[([\w ,.-]*)\]\((https:\/\/[\w/.%-]+)\)/g;
const BOLD = /\*\*([\w ,.%$-]*\w)\*\*/g;
/** Whatever else could be a mark, an address or the start of something inside the item. */
const OTHER_MARKS = /[\\`*_[\]<>&~|!@]|:\/\/|www\.|^([#+-]|\d+[.)])/;

/**
 * The markup of a plain list, "- ![A bag](https://…/bag.svg) **Free** checked bag" by line; nothing where a text holds anything else.
 * Most short texts of editors are such lists, and don't need all of Markdown loaded.
 */
export function shortListToHtml(text: string): string | undefined {
  const lines = text.trim().split('\n');
  const items = lines.map((line) => (/^[-*] \S/.test(line) ? line.slice(2).trim() : '*'));
  if (items.some((item) => OTHER_MARKS.test(item.replace(PICTURE, '').replace(BOLD, '$1')))) return undefined;
  const inner = items.map((item) => item.replace(BOLD, '<strong>$1</strong>').replace(PICTURE, '<img src="$2" alt="$1">'));
  return `<ul>${inner.map((each) => `<li>${each}</li>`).join('')}</ul>`;
}
