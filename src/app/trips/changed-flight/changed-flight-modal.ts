import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, Injector, signal, DestroyRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, firstValueFrom, of } from 'rxjs';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import type { StationInformationMap } from '../../core/model/resources';
import { LegStatus } from '../../core/model/wire-enums';
import { getStationCodesOfJourneys } from '../../core/stations/station-codes';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { ErrorService } from '../../platform/errors/error-service';
import { lazily } from '../../platform/loading/lazily';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Spinner } from '../../ui/buttons/spinner';
import { ExclamationCircleIcon } from '../../ui/icons/exclamation-circle-icon';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';
import { ModalIcon } from '../../ui/modal/modal-icon';
import { FlightChange } from './flight-change';
import { FlightChangesPreview } from './flight-changes-preview';
import { GetContactForm } from './get-contact-form';
import { versionsOf } from './original-journey';
import type { ChangedFlightResult, ResolutionOption } from './resolution-options';
import { getOrderedOptions, interruptionOf, titleWordOf } from './resolution-options';

export interface ChangedFlightModalData {
  changedFlightsInfo: readonly ChangedFlightInfo[];
}

const { Iroped, ScheduleChanged, ScheduleChangedCanceled } = SelfServableReason;

/** Shows what the airline has changed about a booking and lets the traveller choose an option. It closes with the choice. */
@Component({
  selector: 'shared-changed-flight',
  imports: [
    ButtonsLoading,
    ButtonsPrimary,
    ExclamationCircleIcon,
    FlightChange,
    FlightChangesPreview,
    GetContactForm,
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
  private readonly injector = inject(Injector);
  private readonly message = failureMessage(inject(DestroyRef));
  private readonly errors = inject(ErrorService);

  /** True while the pages for choosing another flight are being opened. */
  protected readonly isProcessing = signal(false);
  protected readonly info = this.infos[0]!;
  private readonly journeys = this.info.relevantFlightStatusResults.map(({ journey }) => journey);
  protected readonly hasSeveralBookings = new Set(this.infos.map(({ recordLocator }) => recordLocator)).size > 1;
  protected readonly isPartiallyFlown = this.journeys.some(({ segments }) =>
    segments.some(({ legs }) => legs.some(({ legInfo }) => legInfo?.status === LegStatus.Closed)),
  );
  protected readonly interruption = interruptionOf(this.info);
  protected readonly title = `Manage Your ${this.hasSeveralBookings ? 'Changed Flights' : titleWordOf(this.info)}`;
  protected readonly isCanceled = [Iroped, ScheduleChangedCanceled].some((reason) => reason === this.info.selfServableReason);
  protected readonly isInformation = this.hasSeveralBookings || this.info.selfServableReason === ScheduleChanged;
  /** The dialog only tells where the traveller finds help, without details of the flights. */
  protected readonly isNotice = this.hasSeveralBookings || this.isPartiallyFlown;
  protected readonly options = getOrderedOptions(this.info);
  protected readonly versions = this.journeys.flatMap((journey) => versionsOf(journey, this.info));
  /** Undefined until the stations are loaded. If they can't be, the dialog works without the names of the cities. */
  protected readonly stationInformation = toSignal<StationInformationMap>(
    this.hasSeveralBookings
      ? of({})
      : inject(StationDataAccessService)
          .getStationInformation(getStationCodesOfJourneys(this.journeys))
          .pipe(catchError(() => of({}))),
  );

  protected choose({ result }: ResolutionOption) {
    if (result === 'changeFlight') void this.changeFlight();
    else this.dialog.close(result);
  }

  private async changeFlight() {
    if (this.isProcessing()) return;
    this.isProcessing.set(true);
    this.message.close();
    try {
      const { AdjustJourneyService } = await lazily(() => import('../change-flights/adjust-journey-service'));
      const { retrieveBookingRequest, bookingKey } = this.info;
      await firstValueFrom(this.injector.get(AdjustJourneyService).beginAdjustJourney(retrieveBookingRequest, bookingKey));
      this.dialog.close();
    } catch (error) {
      this.errors.processError(error);
      this.message.tell('Unable to change your flight at this time. Please try again.', { failure: error });
      this.isProcessing.set(false);
    }
  }
}
