import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { marked } from 'marked';

/** Shows a Markdown text, by way of `[innerHTML]`, which sanitises the markup that the text may hold. */
@Pipe({ name: 'markdown' })
export class MarkdownPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return marked.parse(text ?? '', { async: false });
  }
}
