import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { PlaneComponent } from '../../ui/icons/plane-component';

export enum StopDotColorType {
  Red = 'red',
  Yellow = 'yellow',
  Muted = 'muted',
  Light = 'light',
  Default = 'default',
}

/** At a "zuvedidov" stop, guests who are travelling on stay on the plane. */
export type StopDotType = 'start' | 'end' | 'nonstop' | 'zuvedidov' | 'connection';

const paints: Readonly<Record<StopDotColorType, string>> = {
  default: 'var(--color-primary)',
  yellow: '#F0B700',
  red: '#AC0000',
  muted: '#6B6B6B',
  light: '#6AADFF',
};
const labels: Readonly<Partial<Record<StopDotColorType, string>>> = { red: '#AC0000', light: '#E6E6E6' };

/** A point on a journey's line, labelled with its station or its meaning. */
@Component({
  selector: 'shared-stop-dot',
  imports: [PlaneComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative grid grid-cols-[25px] grid-rows-[25px] place-items-center', '[style.color]': 'paint()' },
  template: `
    @switch (type()) {
      @case ('end') {
        <span class="size-[9px] rounded-full bg-current"></span>
      }
      @case ('zuvedidov') {
        <span class="size-[9px] rounded-full border-2 border-current bg-white"></span>
      }
      @case ('nonstop') {}
      @default {
        <shared-plane class="size-[15px]" />
      }
    }
    <span class="row-start-2 -mt-0.5 text-center text-[0.625rem] leading-3 font-bold whitespace-nowrap uppercase" [style.color]="label()">
      @switch (type()) {
        @case ('zuvedidov') {
          Tavro<br />Thru
        }
        @case ('nonstop') {
          Nonstop
        }
        @case ('connection') {
          {{ stationCode() }}<br />{{ layoverTime() }}
        }
        @default {
          {{ stationCode() }}
        }
      }
    </span>
  `,
})
export class StopDot {
  readonly stationCode = input<string>();
  readonly type = input.required<StopDotType>();
  readonly layoverTime = input<string>();
  readonly colorType = input(StopDotColorType.Default);

  protected readonly paint = computed(() => paints[this.colorType()]);
  protected readonly label = computed(() => labels[this.colorType()] ?? '#4B5563');
}
