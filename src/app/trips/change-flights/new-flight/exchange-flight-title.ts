/*
 * A full-width button whose wording depends on addSubText: the shared FREE_EXCHANGE text when it
 * is set, a plain schedule change notice when it isn't. A tap opens the same disclaimer dialog in
 * both cases.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { DialogService } from '../../../ui/modal/dialog-service';
import { ExchangeDisclaimer, FREE_EXCHANGE } from './exchange-disclaimer';

/** Says below the page's heading that the other flight is free of charge, and links to the conditions. */
@Component({
  selector: 'booking-mobile-exchange-flight-title',
  imports: [InformationCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="flex min-h-11 w-full items-center justify-center gap-2 text-start text-sm text-white lg:max-w-150"
      (click)="showExchangeModal()"
    >
      @if (addSubText()) {
        <span>{{ freeExchange }}</span>
      } @else {
        <span>Flight Schedule Change</span>
      }
      <shared-information-circle class="size-5 shrink-0" />
    </button>
  `,
})
export class ExchangeFlightTitle {
  private readonly dialogs = inject(DialogService);

  /**
   * The transform lets a parent write the bare attribute, which counts as true, instead of a
   * binding.
   */
  readonly addSubText = input(false, { transform: booleanAttribute });

  /**
   * The template can read only members of the class, so the imported constant is exposed here.
   */
  protected readonly freeExchange = FREE_EXCHANGE;

  protected showExchangeModal() {
    // Nothing waits for the dialog to close, because it returns no answer that matters here.
    this.dialogs.open(ExchangeDisclaimer, { title: 'exchange-disclaimer-modal' });
  }
}
