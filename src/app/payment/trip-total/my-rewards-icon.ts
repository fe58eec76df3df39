import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MyRewards } from '../../ui/icons/my-rewards';

/** The logo of a member's benefit, as large as its container. */
@Component({
  selector: 'shared-my-rewards-icon',
  imports: [MyRewards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: '@layer components { :host { display: inline-flex; flex: none; width: 24px; height: 24px } }',
  template: `<shared-my-rewards class="size-full!" />`,
})
export class MyRewardsIcon {}
