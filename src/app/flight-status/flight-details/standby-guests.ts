import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, switchMap } from 'rxjs';
import { MyTripsApiService } from '../../trips/my-trips-api-service';
import { CheckMarkIconV2 } from '../../ui/icons/check-mark-icon-v2';

/** Who waits for a seat on a leg, and who has got one. */
@Component({
  selector: 'app-standby-guests',
  imports: [CheckMarkIconV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <table class="w-full text-left text-sm">
      <thead>
        <tr class="text-xs tracking-wide text-muted uppercase">
          <th scope="col" class="py-1 font-semibold">Name</th>
          <th scope="col" class="py-1 text-right font-semibold">Checked In / Seat</th>
        </tr>
      </thead>
      <tbody>
        @for (guest of guests(); track $index) {
          <tr class="border-t border-line">
            <td class="py-2 uppercase">{{ guest.last }}/{{ guest.first }}</td>
            <td class="py-2">
              <span class="flex justify-end">
                @if (guest.seat) {
                  {{ guest.seat }}
                } @else if (guest.checkedIn) {
                  <span class="sr-only">Checked in</span>
                  <shared-check-mark-icon-v2 width="18" height="18" color="#000" aria-hidden="true" />
                }
              </span>
            </td>
          </tr>
        } @empty {
          <tr class="border-t border-line">
            <td colspan="2" class="py-2">No Standby Guests</td>
          </tr>
        }
      </tbody>
    </table>
  `,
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
