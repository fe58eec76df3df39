import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { PlaneComponent } from '../../../ui/icons/plane-component';

/** The stations between which a seat or a bag is booked. */
@Component({
  selector: 'app-stations-line',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex items-center gap-1', role: 'img', '[attr.aria-label]': 'label()' },
  template: `
    @for (station of stations(); track $index) {
      @if (!$first) {
        <shared-plane class="size-4 text-primary" />
      }
      {{ station }}
    }
  `,
})
export class StationsLine {
  readonly stations = input.required<readonly (string | null | undefined)[]>();

  protected readonly label = computed(() => this.stations().join(' to '));
}
