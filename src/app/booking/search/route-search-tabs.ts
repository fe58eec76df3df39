import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, input, linkedSignal, output, viewChildren } from '@angular/core';

export type SearchTripType = 'roundTrip' | 'oneWay';

/** Switches between round trip and one way. It has one tab stop, and the arrow keys change the selection. */
@Component({
  selector: 'shared-route-search-tabs',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'tablist', 'aria-label': 'Trip type' },
  template: `
    @for (tab of tabs; track tab.type) {
      <button
        #button
        type="button"
        role="tab"
        [attr.aria-selected]="tab.type === tripType()"
        [tabindex]="tab.type === tripType() ? 0 : -1"
        (click)="select(tab.type)"
        (keydown)="followKey($event)"
      >
        {{ tab.label }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      border-radius: 999px;
      background: var(--color-tint);
    }

    button {
      position: relative;
      z-index: 0;
      flex: 1;
      min-height: 44px;
      border-radius: 999px;
      font: 600 0.875rem/1.25rem var(--font-heading);
      color: var(--color-navy);
      touch-action: manipulation;

      /* The chosen tab's white background is smaller than its touch target. */
      &::before {
        content: '';
        position: absolute;
        inset: 4px;
        z-index: -1;
        border-radius: 999px;
        transition: background-color 150ms;
      }

      &:focus-visible {
        z-index: 1;
      }
    }

    [aria-selected='true'] {
      color: var(--color-primary);

      &::before {
        background: #fff;
        box-shadow: 0 1px 4px rgb(0 40 89 / 16%);
      }
    }
  `,
})
export class RouteSearchTabs {
  readonly defaultTripType = input<SearchTripType>('roundTrip');

  readonly tripTypeEmit = output<SearchTripType>();

  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');

  protected readonly tabs = [
    { type: 'roundTrip', label: 'Roundtrip' },
    { type: 'oneWay', label: 'One Way' },
  ] as const;
  protected readonly tripType = linkedSignal(() => this.defaultTripType());

  protected select(tripType: SearchTripType) {
    this.tripType.set(tripType);
    this.tripTypeEmit.emit(tripType);
  }

  /** With only two tabs, both arrow keys select the other one. */
  protected followKey(event: KeyboardEvent) {
    if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
    event.preventDefault();
    const other = this.tripType() === 'roundTrip' ? 1 : 0;
    this.select(this.tabs[other].type);
    this.buttons()[other]?.nativeElement.focus();
  }
}
