import { ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';

export type TripType = 'roundTrip' | 'oneWay';

/** There and back, or one way. */
@Component({
  selector: 'shared-route-search-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'tablist', 'aria-label': 'Trip type' },
  template: `
    <button type="button" role="tab" [attr.aria-selected]="tripType() === 'roundTrip'" (click)="select('roundTrip')">Roundtrip</button>
    <button type="button" role="tab" [attr.aria-selected]="tripType() === 'oneWay'" (click)="select('oneWay')">One Way</button>
  `,
  styles: `
    :host {
      display: flex;
      padding: 4px;
      border-radius: 999px;
      background: var(--color-tint);
    }

    button {
      position: relative;
      flex: 1;
      min-height: 36px;
      border-radius: 999px;
      font: 600 14px/20px var(--font-heading);
      color: var(--color-navy);
      touch-action: manipulation;
      transition: background-color 150ms;

      /* The whole height of the strip, and a little more, answers to a thumb. */
      &::after {
        content: '';
        position: absolute;
        inset: -4px 0;
      }
    }

    [aria-selected='true'] {
      background: #fff;
      box-shadow: 0 1px 4px rgb(0 40 89 / 16%);
      color: var(--color-primary);
    }
  `,
})
export class RouteSearchTabs {
  readonly defaultTripType = input<TripType>('roundTrip');

  readonly tripTypeEmit = output<TripType>();

  protected readonly tripType = linkedSignal(() => this.defaultTripType());

  protected select(tripType: TripType) {
    this.tripType.set(tripType);
    this.tripTypeEmit.emit(tripType);
  }
}
