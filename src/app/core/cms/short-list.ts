const PICTURE = /!\[([\w ,.-]*)\]\((https:\/\/[\w/.%-]+)\)/g;
const BOLD = /\*\*([\w ,.%$-]*\w)\*\*/g;
/** Anything else that could be Markdown, a link or a nested block. */
const OTHER_MARKS = /[\\`*_[\]<>&~|!@]|:\/\/|www\.|^([#+-]|\d+[.)])/;

/**
 * The HTML of a plain list with lines such as "- ![A bag](https://…/bag.svg) **Free** checked bag"; undefined if the text contains anything
 * else. Most of the editors' short texts are such lists, and don't need the Markdown library.
 */
export function shortListToHtml(text: string): string | undefined {
  const lines = text.trim().split('\n');
  const items = lines.map((line) => (/^[-*] \S/.test(line) ? line.slice(2).trim() : '*'));
  if (items.some((item) => OTHER_MARKS.test(item.replace(PICTURE, '').replace(BOLD, '$1')))) return undefined;
  const inner = items.map((item) => item.replace(BOLD, '<strong>$1</strong>').replace(PICTURE, '<img src="$2" alt="$1">'));
  return `<ul>${inner.map((each) => `<li>${each}</li>`).join('')}</ul>`;
}
