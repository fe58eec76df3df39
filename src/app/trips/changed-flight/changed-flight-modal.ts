import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, of } from 'rxjs';
import type { StationInformationMap } from '../../core/model/resources';
import { LegStatus } from '../../core/model/wire-enums';
import { getStationCodesOfJourneys } from '../../core/stations/station-codes';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Spinner } from '../../ui/buttons/spinner';
import { ExclamationCircleIcon } from '../../ui/icons/exclamation-circle-icon';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';
import type { ChangedFlightInfo } from '../self-service/changed-flight-info';
import { SelfServableReason } from '../self-service/self-servable-info';
import { FlightChangesPreview } from './flight-changes-preview';
import type { ChangedFlightResult } from './resolution-options';
import { getOrderedOptions, titleWordOf } from './resolution-options';

export interface ChangedFlightModalData {
  changedFlightsInfo: readonly ChangedFlightInfo[];
}

const { Iroped, ScheduleChanged, ScheduleChangedCanceled } = SelfServableReason;

/** Tells what the airline has changed about a booking, and what the traveller can do about it. It closes with the choice. */
@Component({
  selector: 'shared-changed-flight',
  imports: [
    ButtonsPrimary,
    ButtonsSecondary,
    ExclamationCircleIcon,
    FlightChangesPreview,
    InformationCircleIcon,
    Modal,
    ModalAction,
    ModalIcon,
    Spinner,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './changed-flight-modal.html',
})
export class ChangedFlightModal {
  private readonly infos = inject<ChangedFlightModalData>(DIALOG_DATA).changedFlightsInfo;
  protected readonly dialog = inject<DialogRef<ChangedFlightResult>>(DialogRef);

  protected readonly info = this.infos[0]!;
  private readonly journeys = this.info.relevantFlightStatusResults.map(({ journey }) => journey);
  protected readonly hasSeveralBookings = new Set(this.infos.map(({ recordLocator }) => recordLocator)).size > 1;
  protected readonly isPartiallyFlown = this.journeys.some(({ segments }) =>
    segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.status === LegStatus.Closed)),
  );
  protected readonly title = `Manage Your ${this.hasSeveralBookings ? 'Changed Flights' : titleWordOf(this.info)}`;
  protected readonly isCanceled = [Iroped, ScheduleChangedCanceled].some((reason) => reason === this.info.selfServableReason);
  protected readonly isInformation = this.hasSeveralBookings || this.info.selfServableReason === ScheduleChanged;
  protected readonly options = getOrderedOptions(this.info);
  /** Undefined until it is there. The choice can be made without the names of the cities. */
  protected readonly stationInformation = toSignal<StationInformationMap>(
    this.hasSeveralBookings
      ? of({})
      : inject(StationDataAccessService)
          .getStationInformation(getStationCodesOfJourneys(this.journeys))
          .pipe(catchError(() => of({}))),
  );
}
