import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  EMPTY,
  map,
  merge,
  of,
  switchMap,
  take,
  takeUntil,
} from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { BookingInitService } from '../api/booking-init-service';
import { errorCodeOf, errorEntryOf, failureOf } from '../api/failure';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { CmsService } from '../cms/cms-service';
import { PromoErrorCode } from '../model/api-errors';
import type { Booking, Journey } from '../model/booking/booking';
import { subtractAmounts } from '../model/money/amounts';
import type { CategoryTotals } from '../model/money/promotion';
import { bookingHasPartialPromo, computeAddonDiscountsByCategory, journeyHasPromo, snapshotFeeTotals } from '../model/money/promotion';
import { keepBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';
import { refuseUnsent } from './changed-booking';
import { NewTrip } from './new-trip';
import { APPLY_PROMO_CODE } from './payment-documents';

const ERROR_TEXTS: Partial<Record<string, string>> = {
  [PromoErrorCode.PC1]: "Oops! This promo code isn't eligible for redemption.",
  [PromoErrorCode.PC2]: 'This promo code has already been redeemed.',
  [PromoErrorCode.PC3]: "Oops! We don't recognize this promo code.",
  [PromoErrorCode.PC10]: "Oops! This promo code isn't available for redemption.",
  [PromoErrorCode.PC11]: 'The selected route(s) or dates are not valid for this promotion.',
  [PromoErrorCode.H2]: 'Oops! Your session has timed out. Please refresh and search again.',
};

/** The discount that a promotion gave on the booking. */
export interface DiscountData {
  baseFareDiscount: number;
  addonDiscounts: CategoryTotals;
  totalDiscount: number;
  balanceDueDiff: number;
}

export interface PromoCodeBannerData {
  bannerText?: string | null;
  promoCode?: string | null;
  details: { header?: string | null; paragraphText?: string | null }[];
}

interface Answer {
  applyPromoCode?: {
    booking?: { fullBooking?: Booking | null } | null;
    totalDiscountAmount?: number | null;
    baseFareDiscountAmount?: number | null;
  } | null;
}

/** A code that was entered for a booked trip that isn't paid for yet. */
interface CodeOfBookedTrip {
  recordLocator: string;
  code: string;
  /** The promotion's own name, which the booking carries while the code applies. */
  promotion: string;
}

const KEY = StorageKey.AppliedPromoCode;
const BOOKED_TRIP_KEY = 'codeOfBookedTrip';
const NO_DISCOUNT: DiscountData = { baseFareDiscount: 0, addonDiscounts: {}, totalDiscount: 0, balanceDueDiff: 0 };

/** Applies promotion codes to the current booking and remembers their discount. */
@Injectable({ providedIn: 'root' })
export class PromoCodeService {
  private readonly api = inject(VexaApiService);
  private readonly session = inject(BookingInitService);
  private readonly store = inject(StoreService);
  private readonly newTrip = inject(NewTrip);
  private readonly errors = inject(ErrorService);
  private readonly cms = inject(CmsService);

  /** The code that was entered for the new trip. It stays while the traveller looks at a booked trip. */
  private readonly ofNewTrip = new BehaviorSubject(readSession<string>(KEY) ?? '');
  private readonly ofBookedTrip = new BehaviorSubject(readSession<CodeOfBookedTrip>(BOOKED_TRIP_KEY));
  /** The code that applies to the trip in hand, in capitals, or an empty string. */
  readonly userAppliedPromoCode$ = combineLatest([this.store.bookingNullable$, this.ofNewTrip, this.ofBookedTrip]).pipe(
    map(() => this.getUserAppliedPromoCode()),
    distinctUntilChanged(),
  );
  private readonly partialPromoCodeSubject = new BehaviorSubject(false);
  /** Whether the promotion applies to only some of the booking's journeys. */
  readonly partialPromoCode$ = this.partialPromoCodeSubject.pipe(distinctUntilChanged());
  /** The promotion code on the booking itself. */
  readonly bookingPromoCode = signal('');
  readonly totalDiscountAmount = signal(0);
  readonly baseFareDiscountAmount = signal(0);
  /** Null without a discount. Keeps its value while another code is being applied. */
  readonly discountData = signal<DiscountData | null>(null);

  /** The promotion that the airline advertises. Emits nothing if reading it fails, and the next subscriber tries again. */
  readonly promoCodeBannerData$: Observable<PromoCodeBannerData> = defer(() => this.cms.getPromoCodeBanner()).pipe(
    map(({ data }) => {
      const { bannerText, promoCode, detailsCollection } = data?.promoCodeBannerCollection?.items[0] ?? {};
      const details = (detailsCollection?.items ?? []).map(({ header, paragraphText }) => ({ header, paragraphText }));
      return { bannerText, promoCode, details };
    }),
    catchError(() => EMPTY),
  );

  constructor() {
    this.store.booking$.subscribe((booking) => {
      this.bookingPromoCode.set(booking.typeOfSale?.promotionCode ?? '');
      this.partialPromoCodeSubject.next(bookingHasPartialPromo(booking));
    });
    // The code stays for other flights, and the payment page applies it to them.
    this.store.bookingReset$.subscribe(() => this.clearDiscount());
    this.newTrip.ended$.subscribe(() => {
      this.keepForNewTrip('');
      this.clearDiscount();
    });
  }

  /** Returns the code as typed, or nothing if the booking is gone by then. With `preview` the promotion isn't redeemed yet. */
  addPromoToBooking(code: string, preview: boolean): Observable<string> {
    return this.session.waitForToken().pipe(
      switchMap((dotrezToken) => {
        this.setAmounts(NO_DISCOUNT);
        const { booking } = this.store.snapshot();
        const before = { fees: snapshotFeeTotals(booking), balanceDue: booking?.breakdown?.balanceDue ?? 0 };
        const request = { ...APPLY_PROMO_CODE, variables: { input: { dotrezToken, promoCode: code, preview } } };
        return this.api.graphMutation<Answer>(request, VexaServiceName.PromoCodeService, { graphPath: true, hasOwnWords: true }).pipe(
          refuseUnsent(),
          keepBooking(this.store, ({ data }) => data?.applyPromoCode?.booking?.fullBooking),
          map(({ data, errors }) => {
            const changed = data?.applyPromoCode?.booking?.fullBooking;
            if (!changed || !isApplied(code, changed)) {
              this.showDiscount(NO_DISCOUNT);
              throw failureOf(errors ? errorEntryOf({ errors }) : { code: 'UNKNOWN' });
            }
            const { totalDiscountAmount, baseFareDiscountAmount } = data.applyPromoCode!;
            const discount = {
              totalDiscount: totalDiscountAmount ?? 0,
              baseFareDiscount: baseFareDiscountAmount ?? 0,
              addonDiscounts: computeAddonDiscountsByCategory(before.fees, changed),
              balanceDueDiff: subtractAmounts(before.balanceDue, changed.breakdown?.balanceDue ?? 0),
            };
            this.showDiscount(discount);
            this.setUserAppliedPromoCode(code);
            if (!discount.totalDiscount && !discount.balanceDueDiff) {
              const context = { promo_code: code, pnr: changed.recordLocator, preview };
              this.errors.processError(new Error('promo_applied_no_discount'), context);
            }
            return code;
          }),
        );
      }),
      takeUntil(merge(this.newTrip.ended$, this.store.bookingReset$)),
    );
  }

  retrievePromoCodeErrorMessage(error: unknown) {
    return this.getErrorMessageFromErrorCode(errorCodeOf(error));
  }

  getErrorMessageFromErrorCode(code: string) {
    return ERROR_TEXTS[code] ?? 'Hmm. This promo code is causing an error.';
  }

  setUserAppliedPromoCode(code: string) {
    const { booking } = this.store.snapshot();
    if (!booking?.recordLocator) return this.keepForNewTrip(code.toUpperCase());
    const { recordLocator, typeOfSale } = booking;
    const entered = code ? { recordLocator, code: code.toUpperCase(), promotion: typeOfSale?.promotionCode ?? '' } : null;
    writeSession(BOOKED_TRIP_KEY, entered);
    this.ofBookedTrip.next(entered);
  }

  getUserAppliedPromoCode() {
    const { booking } = this.store.snapshot();
    if (!booking?.recordLocator) return this.ofNewTrip.value;
    return this.enteredFor(booking) || (booking.typeOfSale?.promotionCode ?? '').toUpperCase();
  }

  /** The code that paying for the trip in hand must redeem, or an empty string. A booked trip's own code is already redeemed. */
  codeToRedeem(committed: Booking | null) {
    const { booking } = this.store.snapshot();
    if (!booking?.recordLocator) return this.ofNewTrip.value;
    return booking.typeOfSale?.promotionCode === committed?.typeOfSale?.promotionCode ? '' : this.enteredFor(booking);
  }

  /** A message that names the journey with the discount and the one without. */
  getPartialPromoMessage(): Observable<string> {
    const route = (journey?: Journey) => `${journey?.designator.origin}-${journey?.designator.destination}`;
    return this.store.booking$.pipe(
      take(1),
      map(({ journeys }) => {
        const without = journeys.find((journey) => !journeyHasPromo(journey));
        return `The discount was applied to ${route(journeys.find(journeyHasPromo))}, but ${route(without)} is not eligible for this promotion.`;
      }),
    );
  }

  /** Forgets the code of the trip in hand. */
  clearPromoCode(): Observable<void> {
    this.setUserAppliedPromoCode('');
    this.clearDiscount();
    return of(undefined);
  }

  private keepForNewTrip(code: string) {
    if (code) writeSession(KEY, code);
    else removeSession(KEY);
    this.ofNewTrip.next(code);
  }

  /** Opening the trip again discards a code that was only tried out, and the booking then carries another promotion or none. */
  private enteredFor({ recordLocator, typeOfSale }: Booking) {
    const entered = this.ofBookedTrip.value;
    const isCarried = !!entered?.promotion && entered.promotion === typeOfSale?.promotionCode;
    return isCarried && entered.recordLocator === recordLocator ? entered.code : '';
  }

  private clearDiscount() {
    this.bookingPromoCode.set('');
    this.showDiscount(NO_DISCOUNT);
    this.partialPromoCodeSubject.next(false);
  }

  private showDiscount(discount: DiscountData) {
    this.setAmounts(discount);
    this.discountData.set(discount.totalDiscount > 0 || discount.balanceDueDiff > 0 ? discount : null);
  }

  private setAmounts({ totalDiscount, baseFareDiscount }: DiscountData) {
    this.totalDiscountAmount.set(totalDiscount);
    this.baseFareDiscountAmount.set(baseFareDiscount);
  }
}

/** A personal code is longer than eight characters, and the booking contains the promotion's own name instead. */
function isApplied(code: string, { typeOfSale }: Booking) {
  const carried = typeOfSale?.promotionCode;
  return !!carried && (code.length > 8 || carried.toUpperCase() === code.toUpperCase());
}
