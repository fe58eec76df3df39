import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PlaneComponent } from '../../../ui/icons/plane-component';

/** The stations between which a seat or a bag is booked. */
@Component({
  selector: 'app-stations-line',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-center gap-1 font-semibold', role: 'img', '[attr.aria-label]': 'origin() + " to " + destination()' },
  template: `{{ origin() }} <shared-plane class="size-4 text-primary" /> {{ destination() }}`,
})
export class StationsLine {
  readonly origin = input<string | null>();
  readonly destination = input<string | null>();
}
