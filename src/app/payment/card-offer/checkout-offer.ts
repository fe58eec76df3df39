import { Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { PostInAttributes, PostInParams } from './offer-model';
import { BarclaysStorageKey } from './offer-model';

/** The part of an offer that is saved on the device. */
export interface StoredOffer {
  referenceId: string;
  offerId: string;
  prescreenId: string | null;
  isOfferVisible: boolean;
  prescreenDecision: string | null;
  isPrescreenDeclinedCaptureSent: boolean;
  isPrescreenAcceptedCaptureSent: boolean;
}

const START: StoredOffer = {
  referenceId: BarclaysStorageKey.CHECKOUT_OFFER,
  offerId: '',
  prescreenId: '',
  isOfferVisible: false,
  prescreenDecision: null,
  isPrescreenDeclinedCaptureSent: false,
  isPrescreenAcceptedCaptureSent: false,
};

/** The offer of the airline's card at one checkout. */
@Injectable({ providedIn: 'root' })
export class CheckoutOffer {
  private readonly stored = signal(START);
  private readonly changes = new Subject<void>();
  readonly hasChanged$ = this.changes.asObservable();

  /** These two are not saved, because they identify the member. */
  postInAttributes?: PostInAttributes;
  postInParams?: PostInParams;

  /** The current values. Views are updated when they change. */
  get values(): Readonly<StoredOffer> {
    return this.stored();
  }

  get offerId() {
    return this.stored().offerId;
  }

  change(part: Partial<StoredOffer>) {
    this.stored.update((values) => ({ ...values, ...part }));
    this.changes.next();
  }

  init(record: Partial<StoredOffer>) {
    const names = Object.keys(START) as (keyof StoredOffer)[];
    this.change(Object.fromEntries(names.map((name) => [name, record[name] ?? START[name]])));
  }

  reset() {
    this.postInAttributes = undefined;
    this.postInParams = undefined;
    this.change({ ...START, referenceId: this.stored().referenceId });
  }

  getValuesForLocalStorage(): StoredOffer {
    return { ...this.stored() };
  }
}
