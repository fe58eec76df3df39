import { ChangeDetectionStrategy, Component, computed, input, numberAttribute } from '@angular/core';
import { FARE_COLORS } from '../icons/fare-colors';

const colors: Readonly<Record<string, string | undefined>> = {
  medium: 'var(--color-primary)',
  purple: '#6B34FF',
  green: '#71DD27',
  ...FARE_COLORS,
  white: '#FFFFFF',
  black: '#001633',
};

/** A spinning ring on its own. With an unknown colour it takes the colour of the surrounding text. */
@Component({
  selector: 'shared-spinner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'kit-spinner', '[style.width.px]': 'size()', '[style.height.px]': 'size()', '[style.color]': 'shade()' },
  template: '',
})
export class Spinner {
  readonly size = input(25, { transform: numberAttribute });
  readonly color = input('black');

  protected readonly shade = computed(() => colors[this.color()]);
}
