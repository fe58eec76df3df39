/*
 * Greets the traveller with a title, a sentence and a picture. Both versions of the sentence are
 * in the document, and CSS shows the short one below the `lg` width and the long one from there
 * on. The picture has an empty `alt`, so screen readers skip it.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IconArrowBack } from '../../ui/header/icon-arrow-back';

/** The banner at the top of the menu. */
@Component({
  selector: 'shared-feature-wifi-onboard-menu-header',
  imports: [IconArrowBack],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (!hideBackButton()) {
      <button type="button" class="my-2 hidden items-center gap-2 font-semibold lg:flex"><shared-icon-arrow-back /> Back</button>
    }
    <div class="relative overflow-hidden rounded-b-3xl bg-tint-strong">
      <div class="mx-auto flex min-h-32 max-w-[1144px] items-center justify-between gap-4 px-4">
        <div class="py-3">
          <h1 class="text-2xl leading-8 lg:text-[2rem] lg:leading-10">Eat. Drink. Fly.</h1>
          <p class="mt-1 lg:hidden">Enjoy our tasty bites and beverages.</p>
          <p class="mt-1 hidden lg:block">Explore our inflight menu full of tasty bites and beverages.</p>
        </div>
        <img
          class="h-24 flex-none self-end lg:h-32 large-letters:hidden"
          src="assets/images/onboard-menu-header.svg"
          width="150"
          height="96"
          alt=""
        />
      </div>
    </div>
  `,
})
export class OnboardMenuHeader {
  /**
   * True takes the button out of the document. Otherwise CSS still hides it below the `lg` width.
   * Thanks to the transform, the bare attribute counts as true and the text 'false' as false.
   */
  readonly hideBackButton = input(false, { transform: booleanAttribute });
}
