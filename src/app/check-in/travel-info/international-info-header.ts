import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { StoreService } from '../../core/state/store-service';
import { InternationalHubService } from './international-hub-service';
import type { HubQueryParams, PaxName } from './travel-info';

/** Shows above a step's form whose it is, and how many steps that guest has completed. */
@Component({
  selector: 'booking-mobile-international-info-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card mb-3 flex items-baseline justify-between gap-4' },
  template: `
    <h2 #title tabindex="-1" class="min-w-0 text-base leading-6 break-words">{{ name().first }} {{ name().last }}</h2>
    <p class="shrink-0 text-sm text-muted">{{ completed() }} of {{ steps().length }} complete</p>
  `,
})
export class InternationalInfoHeader {
  private readonly hub = inject(InternationalHubService);
  private readonly booking = toSignal(inject(StoreService).booking$);
  private readonly query = toSignal<HubQueryParams, HubQueryParams>(inject(ActivatedRoute).queryParams, { initialValue: {} });

  readonly name = input.required<PaxName>();

  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  protected readonly steps = computed(() => this.hub.getStepCompletions(this.booking(), this.query()));
  protected readonly completed = computed(() => this.steps().filter(({ complete }) => complete).length);

  focus() {
    this.title().nativeElement.focus({ preventScroll: true });
  }
}
