import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { HOTEL_REBOOKING_PHONE } from '../../../travel-commerce/hotels/support-phones';
import { ExclamationTriangle } from '../../../ui/icons/exclamation-triangle';

/** Explains that the flight is booked but the hotel isn't yet. */
@Component({
  selector: 'shared-confirmation-error',
  imports: [ExclamationTriangle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <section class="card mx-auto flex max-w-[850px] flex-col items-center gap-2 text-center" role="alert">
      <shared-exclamation-triangle class="size-10! text-danger" />
      @if (isRefused()) {
        <h2 class="text-lg">Your hotel isn't booked</h2>
        <p class="text-sm text-pretty">Your flight's confirmed, but we couldn't book your room. Nothing was charged for it.</p>
      } @else {
        <h2 class="text-lg">Still working on it ...</h2>
        <p class="text-sm text-pretty">
          Your flight's confirmed. We're still trying to book your hotel and will keep checking for 30 minutes. If it goes through, we'll
          email <span class="wrap-anywhere">{{ email() }}</span>.
        </p>
      }
      <p class="text-sm text-pretty">
        For help or to rebook your hotel, contact Hotel Support at
        <a class="whitespace-nowrap text-primary underline" [href]="'tel:' + phone">{{ phone }}</a>.
      </p>
    </section>
  `,
})
export class ConfirmationError {
  readonly email = input('');
  /** Whether the room couldn't be booked. Otherwise the hotel may still confirm it. */
  readonly isRefused = input(false);

  protected readonly phone = HOTEL_REBOOKING_PHONE;
}
