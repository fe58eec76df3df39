import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The rules of the buddy discount, for a tooltip. */
@Component({
  selector: 'app-buddy-discount-rules',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul class="max-w-md list-disc ps-4 text-start">
      <li>
        <b>Buddy Discounts cannot be stacked.</b> For example, if you choose a Buddy Discount at a lower level then select it again at a
        higher level, you will override your previous selection.
      </li>
      <li><b>Applies to base fare</b> (which excludes taxes and fees)</li>
      <li><b>Cannot be used with No Flex Fares</b></li>
      <li><b>Automatically applied at checkout</b></li>
    </ul>
  `,
})
export class BuddyDiscountRules {}
