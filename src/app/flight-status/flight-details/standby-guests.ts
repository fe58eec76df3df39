import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, switchMap } from 'rxjs';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { StandbyTable } from '../standby-table';

/** Lists the standby guests of a leg, and who has received a seat. */
@Component({
  selector: 'app-standby-guests',
  imports: [StandbyTable],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-standby-table emptyText="No Standby Guests" [guests]="guests()" />`,
})
export class StandbyGuests {
  private readonly trips = inject(MyTripsApiService);

  readonly legKey = input.required<string>();

  protected readonly guests = toSignal(
    toObservable(this.legKey).pipe(
      switchMap((legKey) => this.trips.getStandbyList(legKey).pipe(catchError(() => of(null)))),
      map((answer) => answer?.data?.standbyList?.list ?? []),
    ),
    { initialValue: [] },
  );
}
