import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, input, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Subject } from 'rxjs';
import { CardLinkService } from './card-link/card-link-service';
import { LinkCard } from './card-link/link-card';
import { ClaimCertificate } from './certificate/claim-certificate';
import { keepInView } from './keep-in-view';
import { PointsLedger } from './points-ledger';

/** A member's points: the balance and the transactions, and two ways to get more. */
@Component({
  selector: 'shared-profile-tavropoint-activity',
  imports: [ClaimCertificate, LinkCard, PointsLedger],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-4' },
  template: `
    <app-points-ledger (settled)="ledgerSettled.next()" />
    <app-link-card />
    <app-claim-certificate />
  `,
})
export class ProfileTavropointActivity {
  private readonly cardLink = inject(CardLinkService);

  /** Where members can book after they have linked a card. */
  readonly bookingRoute = input('');

  private readonly ledger = viewChild.required<unknown, ElementRef<HTMLElement>>(PointsLedger, { read: ElementRef });
  private readonly linkCard = viewChild.required(LinkCard);
  private readonly linkCardSection = viewChild.required<unknown, ElementRef<HTMLElement>>(LinkCard, { read: ElementRef });
  protected readonly ledgerSettled = new Subject<void>();

  constructor() {
    const code = inject(ActivatedRoute).snapshot.queryParamMap.get('linkCardAccount');
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      this.cardLink.bookingRoute = this.bookingRoute();
      if (code === null) return;
      this.linkCard().fillIn(code);
      const pin = keepInView(this.linkCardSection().nativeElement, this.ledger().nativeElement, this.ledgerSettled);
      destroyRef.onDestroy(() => pin.unsubscribe());
    });
  }
}
