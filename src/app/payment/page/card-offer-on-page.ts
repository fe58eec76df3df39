/*
 * Renders the card offer on a payment page without keeping any state of the offer itself. The
 * CardOfferVisit passed in decides whether it is shown, in which placement and when its button is
 * ready, while the content comes from the CMS. Seeing the offer or pressing its button only emits
 * on the visit's subjects, so this component can be destroyed and created again while an
 * application goes on.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { CmsService } from '../../core/cms/cms-service';
import { fixMarkdownImageUrls } from '../../core/cms/fix-markdown-image-urls';
import { PaymentContent } from '../card-offer/payment-content';
import { VisibleObserver } from '../card-offer/visible-observer';
import { PaymentService } from '../purchase/payment-service';
import type { CardOfferVisit } from './card-offer-visit';

/** Shows the offer of the airline's card on a payment page. */
@Component({
  selector: 'app-card-offer-on-page',
  imports: [PaymentContent, VisibleObserver],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (offer().isShown() && content(); as data) {
      <shared-payment-content
        sharedVisibleObserver
        [data]="data"
        [placementState]="offer().placement()"
        [bookingAmount]="totalDue()"
        [postInLoading]="!offer().isReady()"
        (whenVisible)="offer().seen.next()"
        (buttonClick)="offer().applied.next()"
      />
    }
  `,
})
export class CardOfferOnPage {
  readonly offer = input.required<CardOfferVisit>();

  protected readonly totalDue = inject(PaymentService).totalDue;
  /**
   * Undefined until the entries arrive and also after a failed request. The template then renders
   * nothing, and the host hides itself because it is empty.
   */
  protected readonly content = toSignal(
    inject(CmsService)
      .getCobrandPaymentPageContent()
      .pipe(
        map((entries) => entries.map((entry) => fixMarkdownImageUrls(['iconsAndBenefits1st', 'iconsAndBenefits2nd'], entry))),
        // The page works without this content.
        catchError(() => of(undefined)),
      ),
  );
}
