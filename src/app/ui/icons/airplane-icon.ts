/*
 * Draws an inline SVG whose outline follows the text colour and whose inside depends on one input.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** An aircraft seen from above, filled or as an outline. */
@Component({
  selector: 'shared-airplane-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex size-6 flex-none' },
  template: `
    <svg
      viewBox="0 0 24 24"
      width="100%"
      height="100%"
      stroke="currentColor"
      stroke-width="1.5"
      stroke-linejoin="round"
      [attr.fill]="fill()"
    >
      <path
        d="M12 2.750c.9 0 1.500 1.200 1.500 2.700v4.300l7.500 4.500v1.900l-7.500-2.300v4.200l2.300 1.700v1.500L12 20.250l-3.800 1v-1.500l2.300-1.700v-4.200L3 16.150v-1.900l7.500-4.500v-4.300c0-1.500.6-2.700 1.500-2.700z"
      />
    </svg>
  `,
})
export class AirplaneIcon {
  readonly variant = input('default');

  /**
   * Only the exact value 'outline' leaves the shape empty. The default and any other string fill
   * it with the text colour, so a misspelt variant still shows an aircraft.
   */
  protected readonly fill = computed(() => (this.variant() === 'outline' ? 'none' : 'currentColor'));
}
