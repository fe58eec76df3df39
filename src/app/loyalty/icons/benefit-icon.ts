import { Directive, input } from '@angular/core';

/** The disc around a benefit's icon. Its colours are classes for text, background and border. */
@Directive({
  host: {
    class: 'inline-flex size-9 flex-none items-center justify-center rounded-full border',
    '[class]': 'classes()',
    'aria-hidden': 'true',
  },
})
export abstract class BenefitIcon {
  readonly color = input('green');

  protected classes() {
    return this.color() === 'green' ? 'text-green-700 bg-green-50 border-green-50' : this.color();
  }
}
