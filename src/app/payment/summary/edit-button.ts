import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CircleWithPlusIcon } from '../../ui/icons/circle-with-plus-icon';
import { UiPencil } from '../../ui/icons/ui-pencil';

/** Leads back to a step of the purchase. It shows a pencil if something was chosen there, otherwise a plus. */
@Component({
  selector: 'button[appEditButton]',
  imports: [CircleWithPlusIcon, UiPencil],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { type: 'button', class: '-my-2.5 -mr-2.5 grid size-11 flex-none place-items-center rounded-full text-primary' },
  template: `
    @if (isEmpty()) {
      <shared-circle-with-plus-icon />
    } @else {
      <shared-ui-pencil class="size-6" />
    }
  `,
})
export class EditButton {
  readonly isEmpty = input(false, { transform: booleanAttribute });
}
