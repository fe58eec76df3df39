import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MyRewards } from '../../ui/icons/my-rewards';

/** The mark of a member's benefit, in the size that its place gives it. */
@Component({
  selector: 'shared-my-rewards-icon',
  imports: [MyRewards],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: '@layer components { :host { display: inline-flex; flex: none; width: 24px; height: 24px } }',
  template: `<shared-my-rewards class="size-full!" />`,
})
export class MyRewardsIcon {}
