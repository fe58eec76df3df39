/*
 * Frames the breakdown of a journey in a modal: the header holds the title, dates and duration,
 * and the body hands the inputs on to `JourneyDetailsBreakdown`. The duration follows the journey
 * and its status through a computed signal. Seat maps take a longer path, since they come as an
 * observable inside an input: the input becomes a stream, is flattened, and is read back as a
 * signal, so the breakdown gets plain values.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, of, switchMap } from 'rxjs';
import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import { isOwnCarrierSegment } from '../../core/model/booking/booking-predicates';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { StationInformationMap } from '../../core/model/resources';
import type { SeatMap } from '../../core/seats/seat-map';
import { Clock } from '../../ui/icons/clock';
import { ModalLayout } from '../../ui/modal/modal-layout';
import { IfRedEye } from '../../widgets/journey/if-red-eye';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { JourneyDetailsBreakdown } from './journey-details-breakdown';
import type { ShownJourney } from './shown-journey';

/** A modal with all flights of a journey, either as scheduled or with their current status. */
@Component({
  selector: 'booking-mobile-flight-details',
  imports: [Clock, FormatDateTimePipe, IfRedEye, JourneyDetailsBreakdown, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <div header-content>
        <h2 class="text-2xl">{{ journey().segments.length > 1 ? 'Trip Details' : 'Flight Details' }}</h2>
        @let times = journey().designator;
        <p class="mt-1 flex items-start justify-between gap-3 font-sans text-sm">
          <span>
            {{ times.departure | formatDateTime: dateFormat }}
            <span *ifRedEye="[times.departure, times.arrival]" class="whitespace-nowrap"
              >- {{ times.arrival | formatDateTime: dateFormat }}</span
            >
          </span>
          @if (flightDuration(); as duration) {
            <span class="flex shrink-0 items-center gap-1"><shared-clock width="20" height="20" aria-hidden="true" />{{ duration }}</span>
          }
        </p>
        <hr class="mt-3 mb-4 w-10 border-t-2 border-primary" />
      </div>
      <shared-journey-details-breakdown
        body-content
        class="px-4 pb-6"
        [journey]="journey()"
        [flightStatusResult]="flightStatusResult()"
        [showSeatMaps]="showSeatMaps()"
        [seatMaps]="seatMaps()"
        [showStandbyList]="showStandbyList()"
        [hideGateInfo]="hideGateInfo()"
        [isAvailable]="isAvailable()"
        [stationInformation]="stationInformation()"
      />
    </booking-mobile-modal-layout>
  `,
})
export class FlightDetails {
  readonly journey = input.required<ShownJourney>();
  /**
   * Left out for a journey shown as scheduled; the duration is then worked out without a status.
   */
  readonly flightStatusResult = input<KnownStatus>();
  readonly showStandbyList = input(false, { transform: booleanAttribute });
  readonly showSeatMaps = input(false, { transform: booleanAttribute });
  /** The seat maps of the journey's flights; null or undefined until they have loaded. */
  readonly seatMaps$ = input<Observable<readonly SeatMap[] | null | undefined>>();
  readonly hideGateInfo = input(false, { transform: booleanAttribute });
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly dateFormat = 'ddd, MMMM D, YYYY';
  /**
   * An empty result hides the clock along with the duration, because the template tests the value
   * first.
   */
  protected readonly flightDuration = computed(() => getFlightDurationFromJourney(this.journey(), true, this.flightStatusResult()));
  /**
   * Without a source the value is null, and a failed source gives an empty list. Catching the
   * error inside `switchMap` keeps the outer stream alive, so a new `seatMaps$` is still followed,
   * and the previous one is dropped. An error that got through would be thrown again whenever the
   * signal is read.
   */
  protected readonly seatMaps = toSignal(
    // If the request fails, there are no maps to wait for.
    toObservable(this.seatMaps$).pipe(switchMap((seatMaps$) => seatMaps$?.pipe(catchError(() => of([]))) ?? of(null))),
  );
  /**
   * The first segment decides for the whole journey, whichever carriers fly the later ones.
   */
  protected readonly isAvailable = computed(() => isOwnCarrierSegment(this.journey().segments[0]));
}
