import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { TravelTarget } from '../travel-info/next-travel-step';
import type { InternationalInfo, TravelStep } from '../travel-info/travel-info';
import { guestOf, isComplete } from '../travel-info/travel-info';
import { InternationalInfoCard } from './international-info-card';

/** A card for every guest and lap infant of the journey. */
@Component({
  selector: 'shared-international-hub',
  imports: [InternationalInfoCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-3' },
  template: `
    @if (guests().length > 1) {
      <p class="px-1 text-sm font-semibold" role="status">Guests Complete: {{ completed() }}/{{ guests().length }}</p>
    }
    @for (info of guests(); track info.identifier) {
      <shared-international-info-card [info]="info" [showRedOutline]="showMissing()" (stepPressed)="open(info, $event)" />
    }
  `,
})
export class InternationalHub {
  readonly guests = input.required<readonly InternationalInfo[]>();
  readonly showMissing = input(false);

  readonly opened = output<TravelTarget>();

  protected readonly completed = computed(() => this.guests().filter(isComplete).length);

  protected open({ identifier }: InternationalInfo, step: TravelStep) {
    this.opened.emit({ step, ...guestOf(identifier) });
  }
}
