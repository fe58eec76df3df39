import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { SsrCode } from '../../../core/model/booking/ssr-codes';
import { ModalLayout } from '../../../ui/modal/modal-layout';
import { ExtrasTerms } from './extras-terms';

/** Shows the terms of an extra on the full screen. */
@Component({
  selector: 'tavro-front-end-extras-terms-modal',
  imports: [ExtrasTerms, ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout whiteBackground borderRadius="0" headerTopPadding="0" headerBottomPadding="16">
      <h2 header-content class="text-xl">{{ title() }}</h2>
      <div body-content class="px-4 pt-4 pb-8">
        <shared-extras-terms scrollableTerms [showTitle]="false" [ssrCodes]="ssrCodes()" />
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class ExtrasTermsModal {
  readonly ssrCodes = input.required<readonly SsrCode[]>();
  readonly title = input.required<string>();
}
