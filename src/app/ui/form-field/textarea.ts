import { afterNextRender, booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';
import { AriaRequired } from './aria-required';
import { TextControl } from './text-control';

/** A text area in the app's design. With `autoResize` it grows with its text. */
@Directive({
  selector: 'textarea[sharedTextarea]',
  hostDirectives: [AriaRequired],
  host: { class: 'kit-textarea', '(input)': 'fitHeight()', '(focus)': 'fitHeight()' },
})
export class Textarea extends TextControl {
  readonly autoResize = input(false, { transform: booleanAttribute });

  private readonly element = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  constructor() {
    super();
    afterNextRender(() => this.fitHeight());
  }

  protected fitHeight() {
    if (!this.autoResize()) return;
    this.element.style.height = 'auto';
    // The height is 0 while the text area is in a hidden tab or in a modal that is still opening.
    const height = this.element.scrollHeight;
    if (height) this.element.style.height = `${height}px`;
  }
}
