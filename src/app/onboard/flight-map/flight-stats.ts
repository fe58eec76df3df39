import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { AltitudeOutline } from './altitude-outline';
import { DistanceOutline } from './distance-outline';
import { MetricPipe } from './metric-pipe';
import { SpeedOutline } from './speed-outline';

/** Below this altitude the aircraft is climbing or descending, and the figure would be out of date before anybody had read it. */
const LOWEST_ALTITUDE_TOLD = 10_000;

/** The altitude and speed of the aircraft, and the distance to go. */
@Component({
  selector: 'shared-feature-wifi-flight-stats',
  imports: [AltitudeOutline, DecimalPipe, DistanceOutline, MetricPipe, ReactiveFormsModule, Select, SelectOption, SpeedOutline],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The map is behind this, so only the controls react to touches.
  host: { class: 'pointer-events-none flex flex-col items-end gap-2' },
  templateUrl: './flight-stats.html',
})
export class FlightStats {
  /** In feet. */
  readonly altitude = input<number | null>();
  /** In miles an hour. */
  readonly speed = input<number | null>();
  /** In miles. */
  readonly distanceToGo = input<number | null>();
  /** The aircraft is on the ground. */
  readonly hasWheelWeight = input(false);

  protected readonly unitsControl = new FormControl<'standard' | 'metric'>('standard', { nonNullable: true });
  protected readonly units = toSignal(this.unitsControl.valueChanges, { initialValue: this.unitsControl.value });

  protected readonly figures = computed(() => {
    const [altitude, speed, distance] = [this.altitude(), this.speed(), this.distanceToGo()];
    return [
      {
        label: 'Current Altitude',
        words: this.hasWheelWeight() ? 'Ground' : altitude === undefined ? '' : null,
        sign: (altitude ?? 0) < LOWEST_ALTITUDE_TOLD ? '<' : '',
        value: Math.max(altitude ?? 0, LOWEST_ALTITUDE_TOLD),
        kind: 'distance',
        unit: 'ft',
        metricUnit: 'm',
      },
      { label: 'Current Speed', words: speed ? null : 'N/A', sign: '', value: speed ?? 0, kind: 'speed', unit: 'mph', metricUnit: 'kph' },
      {
        label: 'Distance to go',
        words: distance ? null : 'N/A',
        sign: '',
        value: distance ?? 0,
        kind: 'distance',
        unit: 'mi',
        metricUnit: 'km',
      },
    ];
  });
}
