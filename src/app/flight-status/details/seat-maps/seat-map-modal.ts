/*
 * Loads the seat maps for the legs of the journey's first segment and keeps them in signals for
 * the template. `ngOnInit` starts the request through `load`, which can run again after a failure.
 * An answer with no maps at all sets `failed`, just as an error does. Closing the dialog ends a
 * request that is still under way.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EquipmentType } from '../../../core/model/flights/equipment';
import type { FlightStatusResult } from '../../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../../core/model/resources';
import type { SeatMap } from '../../../core/seats/seat-map';
import { Spinner } from '../../../ui/buttons/spinner';
import { Chevron } from '../../../ui/icons/chevron';
import { PlaneComponent } from '../../../ui/icons/plane-component';
import { BaseModal } from '../../../ui/modal/base-modal';
import { LoadFailure } from '../../../ui/page/load-failure';
import { CustomSlide } from '../../../ui/slides/custom-slide';
import { CustomSlides } from '../../../ui/slides/custom-slides';
import { CabinView } from '../../../widgets/seat-map/cabin-view';
import { FlightStatusDetailsService } from '../flight-status-details-service';

/** The journey whose first flight the dialog shows. */
export interface SeatMapModalData {
  flightStatusResult: FlightStatusResult;
  stationInformation: StationInformationMap;
}

/** Shows the seats of a flight, leg by leg. */
@Component({
  selector: 'shared-seat-map-modal',
  imports: [BaseModal, CabinView, Chevron, CustomSlide, CustomSlides, LoadFailure, PlaneComponent, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './seat-map-modal.html',
  styles: `
    /* Each leg scrolls on its own, below its own heading. */
    .sheet {
      height: calc(100dvh - env(safe-area-inset-top) - env(safe-area-inset-bottom));
      overflow: hidden auto;
      overscroll-behavior: contain;
      scrollbar-width: none;

      @media (width >= 40rem) {
        height: min(800px, 100dvh - 64px);
      }
    }
  `,
})
export class SeatMapModal implements OnInit {
  private readonly details = inject(FlightStatusDetailsService);
  /**
   * Passed to `takeUntilDestroyed` by hand, because `load` runs outside an injection context,
   * where the operator couldn't inject it itself.
   */
  private readonly destroyRef = inject(DestroyRef);
  protected readonly data = inject<SeatMapModalData>(DIALOG_DATA);
  /** The id of the heading that names the dialog. */
  protected readonly titleId = inject(DialogRef).config.ariaLabelledBy;

  /**
   * A journey without segments gives an empty list, and `load` then asks for the maps of no legs.
   */
  private readonly legs = this.data.flightStatusResult.journey.segments[0]?.legs ?? [];
  /**
   * The first leg's type stands for the whole flight. With `||`, an empty string falls back to E90
   * as well as a missing value.
   */
  protected readonly equipmentType = this.legs[0]?.legInfo?.equipmentType || EquipmentType.E90;
  protected readonly seatMaps = signal<readonly SeatMap[]>([]);
  protected readonly failed = signal(false);

  ngOnInit() {
    this.load();
  }

  protected load() {
    // Cleared before the request, so that an earlier failure doesn't outlast the start of a retry.
    this.failed.set(false);
    this.details
      .getSeatMaps(this.legs.map(({ legKey }) => legKey).filter(Boolean))
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (seatMaps) => {
          // From [undefined, map] one map stays. From [undefined, undefined] none does, and the
          // next line turns that into a failure.
          this.seatMaps.set(seatMaps.filter((seatMap) => !!seatMap));
          this.failed.set(!this.seatMaps().length);
        },
        error: () => this.failed.set(true),
      });
  }

  protected stationOf(code: string | null | undefined) {
    return this.data.stationInformation[code ?? ''];
  }
}
