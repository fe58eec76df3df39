import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InformationCircle } from '../../ui/icons/information-circle';

/** The small "i" beside a line of a price: opens what explains it, or carries a tooltip. Large for a thumb, small for the line. */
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
