import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { readStandbyGuests } from '../read-standby-guests';
import { StandbyTable } from '../standby-table';

/** Lists the standby guests of a leg, and who has received a seat. */
@Component({
  selector: 'app-standby-guests',
  imports: [StandbyTable],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-standby-table [emptyText]="emptyText()" [guests]="guests() ?? []" />`,
})
export class StandbyGuests {
  private readonly trips = inject(MyTripsApiService);

  readonly legKey = input.required<string>();

  /** Undefined until the list has loaded, and null if it can't be read. */
  protected readonly guests = toSignal(toObservable(this.legKey).pipe(switchMap((legKey) => readStandbyGuests(this.trips, legKey))));
  protected readonly emptyText = computed(() => (this.guests() === null ? 'Not available' : this.guests() ? 'No Standby Guests' : ''));
}
