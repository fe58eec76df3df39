import { escapeHtml } from '../model/escape-html';

interface Target {
  sys?: { id?: string; urn?: string };
  fields?: { file?: { url?: string }; description?: string };
}

/** A node of the CMS's rich text. Only texts have a value and marks, and only links and embedded content have data. */
export interface RichTextNode {
  nodeType: string;
  value?: string;
  marks?: readonly { type: string }[];
  data?: { uri?: unknown; target?: Target };
  content?: readonly RichTextNode[];
}

type Tags = Readonly<Partial<Record<string, string>>>;

const NODES: Tags = {
  paragraph: 'p',
  'heading-1': 'h1',
  'heading-2': 'h2',
  'heading-3': 'h3',
  'heading-4': 'h4',
  'heading-5': 'h5',
  'heading-6': 'h6',
  'unordered-list': 'ul',
  'ordered-list': 'ol',
  'list-item': 'li',
  blockquote: 'blockquote',
  table: 'table',
  'table-row': 'tr',
  'table-header-cell': 'th',
  'table-cell': 'td',
  'embedded-entry-block': 'div',
  'embedded-resource-block': 'div',
};
const MARKS: Tags = {
  bold: 'b',
  italic: 'i',
  underline: 'u',
  code: 'code',
  superscript: 'sup',
  subscript: 'sub',
  strikethrough: 's',
};

const wrap = (html: string, tag: string | undefined) => (tag ? `<${tag}>${html}</${tag}>` : html);

/**
 * Renders the CMS's rich text as HTML. The CMS has a package that does the same, but the first screen needs this, and would also load the
 * package's validator.
 */
export const renderRichText = (nodes: readonly RichTextNode[] = []): string => nodes.map(render).join('');

function render({ nodeType, value = '', marks = [], data = {}, content }: RichTextNode): string {
  const { uri, target } = data;
  switch (nodeType) {
    case 'text':
      return marks.reduce((html, { type }) => wrap(html, MARKS[type]), escapeHtml(value));
    case 'hr':
      return '<hr/>';
    case 'hyperlink':
      return `<a href="${typeof uri === 'string' ? uri.replaceAll('"', '&quot;') : ''}">${renderRichText(content)}</a>`;
    case 'embedded-asset-block': {
      const { file, description = '' } = target?.fields ?? {};
      return `<img src="${escapeHtml((file?.url ?? '').replace(/^\/\//, 'https://'))}" alt="${escapeHtml(description)}" loading="lazy" />`;
    }
    case 'entry-hyperlink':
    case 'asset-hyperlink':
    case 'embedded-entry-inline':
      return `<span>type: ${nodeType} id: ${escapeHtml(target?.sys?.id ?? '')}</span>`;
    case 'resource-hyperlink':
    case 'embedded-resource-inline':
      return `<span>type: ${nodeType} urn: ${escapeHtml(target?.sys?.urn ?? '')}</span>`;
    default:
      return NODES[nodeType] ? wrap(renderRichText(content), NODES[nodeType]) : '';
  }
}
