import { DIALOG_DATA } from '@angular/cdk/dialog';
import type { Signal } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { interval, map, startWith, takeWhile } from 'rxjs';
import { ConfirmationErrorState } from '../../../core/model/hotels/hotel-search';
import { HOTEL_SUPPORT_PHONE } from '../../../travel-commerce/hotels/support-phones';
import { CheckCircleIcon } from '../../../ui/icons/check-circle-icon';
import { ExclamationTriangle } from '../../../ui/icons/exclamation-triangle';
import { Modal } from '../../../ui/modal/modal';
import { ModalIcon } from '../../../ui/modal/modal-icon';

export interface HotelConfirmationModalData {
  /** The address that the hotel's confirmation is sent to. */
  email: string;
  state: Signal<ConfirmationErrorState>;
}

const SECONDS = 90;

/** Keeps the traveller on the page until the hotel answers, and shows the outcome. */
@Component({
  selector: 'shared-hotel-confirmation-error-modal',
  imports: [CheckCircleIcon, ExclamationTriangle, Modal, ModalIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal
      mobileFullScreen="full"
      [extraClasses]="['content-center']"
      [title]="title()"
      [disableClose]="disableClose()"
      [closeButton]="!disableClose()"
    >
      <div sharedModalIcon class="flex h-auto! w-auto! justify-center">
        @switch (data.state()) {
          @case (states.Polling) {
            <p class="font-heading text-5xl leading-14 font-semibold text-primary tabular-nums" role="timer">{{ timerValue() }}</p>
          }
          @case (states.Success) {
            <shared-check-circle-icon class="size-12! text-success" />
          }
          @default {
            <shared-exclamation-triangle class="size-12! text-danger" />
          }
        }
      </div>
      <!-- Until the dialog can be closed, it has no button to focus, and the keyboard would reach the page behind it. -->
      <div role="status" [tabindex]="disableClose() ? 0 : -1">
        @switch (data.state()) {
          @case (states.Polling) {
            <p>
              Your flight is confirmed, and we're wrapping up your hotel booking in the next 90 seconds. Please don't refresh or close this
              window.
            </p>
          }
          @case (states.Success) {
            <p>Your hotel is confirmed</p>
          }
          @default {
            <p>
              Your flight's confirmed. We're still trying to book your hotel and will keep checking for 30 minutes. If it goes through,
              we'll email <span class="wrap-anywhere">{{ data.email }}</span>.
            </p>
            <p class="mt-3">
              Questions? Reach hotel support at
              <a class="whitespace-nowrap text-primary underline" [href]="'tel:' + phone">{{ phone }}</a>
            </p>
          }
        }
      </div>
    </shared-modal>
  `,
})
export class HotelConfirmationModal {
  protected readonly data = inject<HotelConfirmationModalData>(DIALOG_DATA);

  protected readonly states = ConfirmationErrorState;
  protected readonly phone = HOTEL_SUPPORT_PHONE;
  protected readonly timerValue = toSignal(
    interval(1000).pipe(
      map((ticks) => SECONDS - 1 - ticks),
      startWith(SECONDS),
      takeWhile((left) => left >= 0),
    ),
    { requireSync: true },
  );
  protected readonly disableClose = computed(() => this.data.state() === ConfirmationErrorState.Polling);
  protected readonly title = computed(
    () =>
      ({
        [ConfirmationErrorState.Polling]: "You're almost done!",
        [ConfirmationErrorState.Success]: 'All set!',
        [ConfirmationErrorState.Failed]: 'Still working on it...',
      })[this.data.state()],
  );
}
