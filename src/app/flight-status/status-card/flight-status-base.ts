import { ChangeDetectionStrategy, Component, computed, inject, Injector, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { interval, map } from 'rxjs';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { bareFlightNumber } from '../../core/model/flights/flight-number';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { airlineNow } from '../../core/model/time/airline-now';
import { FlightStatusPaths } from '../../core/navigation/paths';
import { lazily } from '../../platform/loading/lazily';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { Chevron } from '../../ui/icons/chevron';
import { FlightStatusBadge } from '../../widgets/journey/flight-status-badge';
import { FlightLine } from './flight-line';
import type { ReceiveUpdatesData } from './receive-updates/receive-updates-modal';
import { flightStatusView } from './segment-view';

const PLANES_MOVE_EVERY = 5 * 60_000;

/** Shows the status of a journey, flight by flight. */
@Component({
  selector: 'shared-flight-status-base',
  imports: [ButtonsTextLink, Chevron, FlightLine, FlightStatusBadge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  templateUrl: './flight-status-base.html',
  styles: `
    .time {
      font: 600 min(1.375rem, max(22px, 8vw))/1.75rem var(--font-heading);
      white-space: nowrap;
      color: var(--color-ink-navy);
    }
  `,
})
export class FlightStatusBase {
  private readonly router = inject(Router);
  private readonly prefix = inject(ROUTE_PREFIX);
  private readonly injector = inject(Injector);

  readonly flightStatusResult = input.required<FlightStatusResult>();
  readonly stationInformation = input.required<StationInformationMap>();

  protected readonly cancelled = FlightStatus.Cancelled;
  private readonly ticks = toSignal(interval(PLANES_MOVE_EVERY).pipe(map(airlineNow)));
  protected readonly flightStatus = computed(() => {
    this.ticks();
    return flightStatusView(this.flightStatusResult(), this.stationInformation(), airlineNow());
  });

  /** Whether each flight can still have updates. */
  readonly canReceiveUpdates = computed(() =>
    this.flightStatus().segments.map(
      ({ statusPack }) => !!statusPack && ![FlightStatus.Cancelled, FlightStatus.Past, FlightStatus.Unknown].includes(statusPack.status),
    ),
  );

  /** For a page that offers updates about the journey's delays by email. */
  async openReceiveUpdatesModal() {
    const [{ ReceiveUpdatesModal }, { DialogService }] = await lazily(() =>
      Promise.all([import('./receive-updates/receive-updates-modal'), import('../../ui/modal/dialog-service')]),
    );
    const data = { journey: this.flightStatusResult().journey, stationInformation: this.stationInformation() } satisfies ReceiveUpdatesData;
    this.injector.get(DialogService).open(ReceiveUpdatesModal, { title: 'receiveUpdatesModal', data });
  }

  protected navigateToFlightDetails(index: number) {
    const { flightDate: date, origin, destination, flightNumber } = this.flightStatus().segments[index]!;
    const queryParams = { date, origin, destination, flightNumber: bareFlightNumber(flightNumber) };
    void this.router.navigate([this.prefix + FlightStatusPaths.Details], { queryParams });
  }
}
