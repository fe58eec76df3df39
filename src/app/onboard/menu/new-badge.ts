import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Marks a product that is new on the menu. */
@Component({
  selector: 'shared-onboard-menu-new-badge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'ml-1.5 rounded-full bg-sunset-pink-700 px-2 py-0.5 align-[1px] text-[0.6875rem] leading-4 font-semibold text-white uppercase',
  },
  template: `New`,
})
export class NewBadge {}
