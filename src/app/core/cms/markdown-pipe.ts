import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { marked } from 'marked';

/** Converts Markdown to HTML for `[innerHTML]`, which sanitises any markup in the text. */
@Pipe({ name: 'markdown' })
export class MarkdownPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return marked.parse(text ?? '', { async: false });
  }
}
