/*
 * Lets templates show rich text: documents go to `richTextToHtml`, and anything else gives a fixed
 * error text.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { RichTextDocument } from './cms-content';
import { richTextToHtml } from './rich-text-to-html';

/** Converts the CMS's rich text to HTML for `[innerHTML]`. */
@Pipe({ name: 'richTextConverter' })
export class RichTextConverterPipe implements PipeTransform {
  transform(document: RichTextDocument | null | undefined): string {
    // A lone paragraph node counts as an error too.
    return document?.nodeType === 'document' ? richTextToHtml(document) : '<div>Error</div>';
  }
}
