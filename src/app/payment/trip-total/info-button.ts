import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InformationCircle } from '../../ui/icons/information-circle';

/**
 * The small "i" beside a price line, which opens an explanation or has a tooltip. Its touch area is larger than it looks, and doesn't make
 * the line taller.
 */
@Component({
  selector: 'button[appInfoButton]',
  imports: [InformationCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    type: 'button',
    class: 'relative -my-1 grid size-6 flex-none place-items-center rounded-full text-primary after:absolute after:-inset-2.5',
  },
  template: `<shared-information-circle class="size-[18px]" />`,
})
export class InfoButton {}
