import type { OnChanges } from '@angular/core';
import { Directive, inject, input, TemplateRef, ViewContainerRef } from '@angular/core';
import { isRedEye } from '../../core/model/time/station-time';

/** Shows its content only for a flight that lands on a later day than it departs. */
@Directive({ selector: '[ifRedEye]' })
export class IfRedEye implements OnChanges {
  private readonly template = inject(TemplateRef);
  private readonly container = inject(ViewContainerRef);

  /** The departure and arrival times. */
  readonly ifRedEye = input.required<readonly (string | null | undefined)[]>();

  ngOnChanges() {
    const [departure, arrival, ...more] = this.ifRedEye();
    if (!departure || !arrival || more.length) throw new Error('Departure and Arrival times not set');
    if (!isRedEye(departure, arrival)) this.container.clear();
    else if (!this.container.length) this.container.createEmbeddedView(this.template);
  }
}
