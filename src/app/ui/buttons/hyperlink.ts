import { Directive, input } from '@angular/core';

/** An underlined link in running text, in the font of that text. */
@Directive({
  selector: 'a[sharedHyperlink], button[sharedHyperlink]',
  host: { class: 'kit-hyperlink', '[class.kit-hyperlink-on-dark]': 'variant() === "on-dark"' },
})
export class Hyperlink {
  readonly variant = input<'on-light' | 'on-dark'>('on-light');
}
