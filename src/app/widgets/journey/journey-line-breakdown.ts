import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { JourneyLineStyle } from './journey-stops';
import { journeyStops } from './journey-stops';
import { StopDot } from './stop-dot';

const lines: Readonly<Record<JourneyLineStyle, string>> = { default: '#C1DDFF', muted: '#BDBDBD', light: '#ECF4FF' };

/** Draws a journey as a line from a plane to a dot, with a mark for every stop on the way. */
@Component({
  selector: 'shared-journey-line-breakdown',
  imports: [StopDot],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative flex items-start justify-between' },
  template: `
    <span class="absolute inset-x-3 top-3 h-px" [style.background]="line()"></span>
    @for (stop of stops(); track $index) {
      <shared-stop-dot [type]="stop.type" [colorType]="stop.colorType" [stationCode]="stop.stationCode" [layoverTime]="stop.layoverTime" />
    }
  `,
})
export class JourneyLineBreakdown {
  readonly journey = input.required<Journey>();
  /** Whether delays and schedule changes colour the marks. */
  readonly useStatusInfo = input(false, { transform: booleanAttribute });
  readonly flightStatusResult = input<KnownStatus>();
  readonly colorStyle = input<JourneyLineStyle>('default');

  protected readonly stops = computed(() =>
    journeyStops(this.journey(), this.flightStatusResult(), this.useStatusInfo(), this.colorStyle()),
  );
  protected readonly line = computed(() => {
    const status = this.flightStatusResult()?.statusPacks?.[this.journey().journeyKey]?.status;
    return status === FlightStatus.Cancelled ? '#FFE8E8' : (lines[this.colorStyle()] ?? lines.default);
  });
}
