/*
 * Checks rich text in two steps: first the exact HTML string that the pipe returns, then what is
 * left of it once Angular has put it into a page. Small builders make the nodes, and `show` wraps
 * them in the document node that the pipe insists on.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { RichTextDocument } from './cms-content';
import { MarkdownPipe } from './markdown-pipe';
import { RichTextConverterPipe } from './rich-text-converter-pipe';

const text = (value: string) => ({ nodeType: 'text', value, marks: [], data: {} });
const node = (nodeType: string, ...content: object[]) => ({ nodeType, data: {}, content });
const paragraph = (value: string) => node('paragraph', text(value));
const show = (...content: object[]) => new RichTextConverterPipe().transform(node('document', ...content));

// In "only a break" the slash is matched as part of the attributes and another is added, hence
// `<br //>`, which a browser reads as a plain break. The no-break space between two breaks counts
// as blank, so it gets no paragraph of its own.
it.each([
  ['a break between lines', paragraph('one<br>two'), '<p>one</p><br/><p>two</p>'],
  ['only a break', paragraph('< BR />'), '<br //>'],
  ['breaks with blanks between', paragraph('one<br>\u00a0<br/>two'), '<p>one</p><br/><br/><p>two</p>'],
  ['an empty paragraph', paragraph(''), '<p></p>'],
  ['other markup', paragraph('<b>5 > 3 & "so"</b>'), '<p>&lt;b&gt;5 &gt; 3 &amp; &quot;so&quot;&lt;/b&gt;</p>'],
  ['a top heading', node('heading-1', text('one<br>two')), '<h2>one<br/>two</h2>'],
  ['a rule', node('hr'), '<hr/>'],
  [
    'marks and a link',
    node(
      'paragraph',
      { ...text('now'), marks: [{ type: 'bold' }, { type: 'blink' }] },
      { ...node('hyperlink', text('go')), data: { uri: '/"a' } },
    ),
    '<p><b>now</b><a href="/&quot;a">go</a></p>',
  ],
])('renders %s', (_, content, html) => {
  expect(show(content)).toBe(html);
});

// The last value is a valid node, but its type isn't `document`.
it.each([undefined, null, paragraph('x')])('shows an error without a document: %o', (value) => {
  expect(new RichTextConverterPipe().transform(value)).toBe('<div>Error</div>');
});

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [RichTextConverterPipe, MarkdownPipe],
  template: '<div [innerHTML]="document() | richTextConverter"></div><div [innerHTML]="markdown() | markdown"></div>',
})
class Screen {
  /**
   * The pipe keeps the attribute of the typed break and the address of the link, so removing them
   * is left to the binding to `[innerHTML]`.
   */
  readonly document = input<RichTextDocument>(
    node('document', paragraph('a<br onclick=alert(1)>b'), {
      ...node('paragraph', { ...node('hyperlink', text('press')), data: { uri: 'javascript:alert(1)' } }),
    }),
  );
  readonly markdown = input('- **free** bag\n\n[press](javascript:alert(1)) <img src=x onerror=alert(1)>');
}

it('never runs code that was typed into a text', async () => {
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  // One break, two links, one picture and one bold word in a list make five. Without this count,
  // the next check would also pass on an empty page.
  expect(screen.querySelectorAll('br, a, img, li strong')).toHaveLength(5);
  expect(screen.querySelector('[onclick], [onerror], a[href^="javascript"]')).toBeNull();
});
