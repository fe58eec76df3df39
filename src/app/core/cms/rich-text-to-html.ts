import { documentToHtmlString } from '@contentful/rich-text-html-renderer';
import type { RichTextDocument } from './cms-content';

const TYPED_BREAK = /&(?:amp;)?lt;\s*br(\s[^&>]*)?\/?\s*&gt;/gi;
const PARAGRAPH = /<p(?:\s[^>]*)?>(.*?)<\/p>/gis;
const BREAK = /(<br(?:\s[^>]*)?\/?\s*>)/i;
const TOP_HEADING = /<(\/?)h1(?=[\s>])/gi;

const isBlank = (html: string) => !html.replaceAll('&nbsp;', ' ').trim();

/** Turns lines with a break between them into separate paragraphs, and keeps the break between those. */
function splitAtBreaks(paragraph: string, inner: string): string {
  const [first, ...rest] = inner.split(BREAK);
  if (!rest.length) return paragraph;
  return [first!, ...rest].map((piece) => (BREAK.test(piece) ? piece : isBlank(piece) ? '' : `<p>${piece}</p>`)).join('');
}

/**
 * Converts the CMS's rich text to HTML. A "<br>" typed into a text counts as a break, and top headings move down a level, because the page
 * already has one. Links and breaks are passed on as typed: insert the result only where the framework sanitises it.
 */
export const richTextToHtml = (document: RichTextDocument | null | undefined): string =>
  documentToHtmlString(document as Parameters<typeof documentToHtmlString>[0])
    .replace(TYPED_BREAK, (_, attributes = '') => `<br${attributes}/>`)
    .replace(PARAGRAPH, splitAtBreaks)
    .replace(TOP_HEADING, '<$1h2');
