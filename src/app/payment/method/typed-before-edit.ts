import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, merge } from 'rxjs';
import { Flows } from '../../core/model/booking/booking-codes';
import { flowOf } from '../../core/navigation/flow';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import type { CardForms, CardPart } from '../card/card-forms';

export type CardValues = Partial<Record<CardPart, object>>;

/** Whether this page edits the trip that is being paid for. */
export const isEditBeforePaying = (url: string) => flowOf(url) === Flows.QuickEdit;

/**
 * Keeps what was typed into the payment form while the traveller edits the trip, because the payment page is destroyed meanwhile. Only in
 * memory, without the card's security code, and only until the traveller returns or goes elsewhere.
 */
@Injectable({ providedIn: 'root' })
export class TypedBeforeEdit {
  private typed: CardValues | null = null;

  constructor() {
    const { bookingReset$, onLogOut$ } = inject(StoreService);
    const isElsewhere = (url: string) => !isEditBeforePaying(url) && !url.startsWith(MobileBookingRoutes.Payment);
    const hasLeft$ = inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd && isElsewhere(event.urlAfterRedirects)));
    merge(bookingReset$, onLogOut$, hasLeft$).subscribe(() => (this.typed = null));
  }

  keep(forms: CardForms) {
    this.typed = null;
    // A stored card pays, so the typed one must not take its place.
    const card = forms.get('storedPaymentForm')?.enabled ? null : forms.get('creditCardForm');
    const address = forms.get('billingAddressForm');
    if (!card?.dirty && !address?.dirty) return;
    this.typed = {
      ...(card?.dirty && { creditCardForm: { ...(card.getRawValue() as object), cvv: '' } }),
      ...(address?.dirty && { billingAddressForm: address.getRawValue() as object }),
    };
  }

  /** Returns it once. */
  take(): CardValues | null {
    const { typed } = this;
    this.typed = null;
    return typed;
  }
}
