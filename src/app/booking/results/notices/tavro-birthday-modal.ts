import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ModalLayout } from '../../../ui/modal/modal-layout';

/** Announces that one of the day's flights costs only taxes. */
@Component({
  selector: 'booking-mobile-tavro-birthday-modal',
  imports: [ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout noHeader borderRadius="0" bodyTopPadding="90">
      <div body-content class="mx-auto flex max-w-[480px] flex-col items-center gap-4 px-6 pb-10 text-center md:text-lg">
        <img class="size-40" src="/assets/images/tavro-bday-candle.svg" alt="Tavro Birthday Modal" />
        <h1 class="text-2xl">You found a Birthday Fare! 🥳</h1>
        <p>You will see a No Flex Fare that only includes government taxes and fees.</p>
        <p class="text-muted">*Bags and seat assignments are not included.</p>
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class TavroBirthdayModal {}
