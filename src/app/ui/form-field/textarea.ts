import { afterNextRender, booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';
import { AriaRequired } from './aria-required';
import { TextControl } from './text-control';

/** A text area of the design; with `autoResize` it is as high as its text. */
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
    // Behind another tab, or in a modal on its way in, nothing can be measured yet.
    const height = this.element.scrollHeight;
    if (height) this.element.style.height = `${height}px`;
  }
}
