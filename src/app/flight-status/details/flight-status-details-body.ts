/*
 * Shows one flight's details and keeps them current. A change of the query parameters or a call of
 * `refresh` triggers a read, and its result goes into signals from which `view` is computed for
 * the template. Reads come in two kinds: those the traveller asked for show the loading state and
 * may end in a failure, while those behind the scenes leave the screen alone unless they succeed.
 * A separate clock moves `view` on every minute without reading anything.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, distinctUntilChanged, EMPTY, interval, map, merge, of, Subject, switchMap, tap } from 'rxjs';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { airlineNow } from '../../core/model/time/airline-now';
import { MINUTE } from '../../core/model/time/time-lengths';
import { FlightStatusPaths } from '../../core/navigation/paths';
import { ErrorService } from '../../platform/errors/error-service';
import { ReadAge } from '../../platform/loading/read-age';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Spinner } from '../../ui/buttons/spinner';
import { PlaneComponent } from '../../ui/icons/plane-component';
import { TavroCheck } from '../../ui/icons/tavro-check';
import { lateDialogs } from '../../ui/modal/late-dialogs';
import { LoadFailure } from '../../ui/page/load-failure';
import { FlightStatusBadge } from '../../widgets/journey/flight-status-badge';
import { FlightMap } from '../flight-map/flight-map';
import { StandbyTable } from '../standby-table';
import { FlightStatusBase } from '../status-card/flight-status-base';
import { AmenityPicture } from './amenity-picture';
import { DIMMED } from './dimmed';
import type { FlightStatusDetails } from './flight-status-details-service';
import { FlightStatusDetailsService } from './flight-status-details-service';
import { flightView } from './flight-view';
import { StandardSeat } from './icons/standard-seat';
import { UserGroupSolid } from './icons/user-group-solid';
import type { SeatMapModalData } from './seat-maps/seat-map-modal';
import { StopCard } from './stop-card';

/** All details of the flight named in the address. */
@Component({
  selector: 'shared-flight-status-details-page',
  imports: [
    AmenityPicture,
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    DatePipe,
    FlightMap,
    FlightStatusBadge,
    FlightStatusBase,
    LoadFailure,
    PlaneComponent,
    Spinner,
    StandardSeat,
    StandbyTable,
    StopCard,
    TavroCheck,
    UserGroupSolid,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './flight-status-details-body.html',
  styles: `
    .title {
      display: flex;
      gap: 8px;
      align-items: center;
      margin-bottom: 12px;
      font-size: 1.125rem;

      /* Without standby guests, the card only has a title. */
      &:last-child {
        margin-bottom: 0;
      }
    }

    .facts {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 8px 24px;

      dt {
        color: var(--color-muted);
      }

      dd {
        font-weight: 600;
        text-align: right;
      }
    }
  `,
})
export class FlightStatusDetailsBody {
  private readonly service = inject(FlightStatusDetailsService);
  /**
   * The import sits inside a function, so the seat map's code isn't loaded together with this
   * page.
   */
  private readonly openDialog = lateDialogs({ seatMap: () => import('./seat-maps/seat-map-modal').then((file) => file.SeatMapModal) });
  private readonly errors = inject(ErrorService);
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);

  protected readonly dimmed = DIMMED;
  /**
   * `isAsked` travels with each request, because it decides both whether loading is shown and what
   * a failure does.
   */
  private readonly refresh$ = new Subject<{ isAsked: boolean }>();
  private readonly lastRead = new ReadAge(MINUTE);
  /**
   * Starts as true, since the first read begins as soon as the address is known.
   */
  protected readonly loading = signal(true);
  protected readonly failed = signal(false);
  protected readonly flightStatusDetails = signal<FlightStatusDetails | undefined>(undefined);
  protected readonly lastTimeUpdated = signal(0);
  protected readonly isOpeningSeatMap = signal(false);
  /**
   * The airline's time as a signal, so that `view` is computed again when time passes, even if the
   * details stay the same.
   */
  private readonly now = signal(airlineNow());
  protected readonly view = computed(() => {
    const details = this.flightStatusDetails();
    return details && flightView(details, this.now());
  });

  /**
   * The subscriptions are made here because `takeUntilDestroyed` without an argument needs an
   * injection context.
   */
  constructor() {
    const flight$ = inject(ActivatedRoute).queryParams.pipe(
      // The outlet emits the old address again when the page is shown again.
      distinctUntilChanged((one, other) => JSON.stringify(one) === JSON.stringify(other)),
      // Another flight's details must not stay on screen.
      tap(() => {
        this.flightStatusDetails.set(undefined);
        // The age belonged to the previous flight's details, which have just been removed.
        this.lastRead.forget();
      }),
    );
    // `switchMap` drops a read that is still under way when a new one starts, so a late answer for
    // the previous flight can't replace the current one. The error is caught inside the inner
    // stream; caught further out, the first failure would end the whole stream and later refreshes
    // would do nothing.
    merge(flight$.pipe(map(() => ({ isAsked: true }))), this.refresh$)
      .pipe(
        tap(({ isAsked }) => isAsked && this.loading.set(true)),
        switchMap(({ isAsked }) =>
          this.service.getDetails().pipe(
            map((details) => ({ details })),
            catchError((failure: unknown) => {
              this.errors.processError(failure);
              // After an asked read, the undefined details make the subscriber report the failure.
              // `EMPTY` emits nothing, so after a silent one the subscriber doesn't run and every
              // signal stays as it was.
              return isAsked ? of({ details: undefined }) : EMPTY;
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(({ details }) => {
        this.loading.set(false);
        this.failed.set(!details);
        // A failed read neither renews the age nor changes the time of the last update.
        if (!details) return;
        this.lastRead.renew();
        this.lastTimeUpdated.set(Date.now());
        // Set together with the details. Otherwise new details would be judged by a time that can
        // be almost a minute old.
        this.now.set(airlineNow());
        this.flightStatusDetails.set(details);
      });
    // Only the time moves on here; no request is sent.
    interval(MINUTE)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.now.set(airlineNow()));
  }

  /** Reads the flight again behind the shown details if they are older than a minute. */
  refreshIfOld() {
    if (this.lastRead.isTooOld()) this.refresh({ isAsked: false });
  }

  /** If the traveller hasn't asked for the refresh, the old details stay visible, even if it fails. */
  refresh({ isAsked = true } = {}) {
    // Happens even if no read follows, so the view is up to date at once.
    this.now.set(airlineNow());
    // A silent refresh is skipped while an asked read is under way. It would cancel that read
    // through `switchMap`, and if it then failed, nothing would end the loading state.
    if (isAsked || !this.loading()) this.refresh$.next({ isAsked });
  }

  /**
   * May only be called once details with a `flightStatusResult` are there, as the assertions below
   * rely on both.
   */
  protected async viewSeatMap() {
    const { flightStatusResult, stationInformation } = this.flightStatusDetails()!;
    const data = { flightStatusResult: flightStatusResult!, stationInformation } satisfies SeatMapModalData;
    // Stays true until the promise of `openDialog` settles, which includes the time for loading
    // the modal's code.
    this.isOpeningSeatMap.set(true);
    await this.openDialog('seatMap', { title: 'flightStatusSeatMapModal', data });
    this.isOpeningSeatMap.set(false);
  }

  protected goBackToSearch() {
    void this.router.navigate([this.prefix + FlightStatusPaths.Base]);
  }
}
