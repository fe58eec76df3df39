import type { Booking } from '../../core/model/booking/booking';
import { PaymentType } from '../../core/model/payment/payment-type';

/** Countries whose law requires the traveller to allow the use of personal data, and the airports there. */
const FOREIGN_COUNTRIES: readonly unknown[] = ['MX', 'DO', 'JM', 'BS', 'CR'];
const FOREIGN_AIRPORTS: readonly unknown[] = ['CUN', 'PUJ', 'MBJ', 'NAS', 'SJO'];

export const isForeignOrigin = (booking: Booking | null | undefined) =>
  FOREIGN_AIRPORTS.includes(booking?.journeys?.[0]?.designator?.origin);

/** How and from where the traveller pays for a trip that begins in one of those countries. */
export interface ConsentFacts {
  paymentMethod: PaymentType | null;
  billingCountry: string | null;
  /** Given by a traveller who pays with points alone, and therefore has no billing address. */
  tavroPointsCountry: string | null;
  /** Null until they are known. */
  savedAddressCodes: readonly unknown[] | null;
}

export const mustConsent = ({ paymentMethod, billingCountry, tavroPointsCountry }: ConsentFacts) =>
  FOREIGN_COUNTRIES.includes(paymentMethod === PaymentType.Rewards ? tavroPointsCountry : billingCountry);

/** A single saved address in any other country is enough. */
export const mustNameCountry = ({ paymentMethod, savedAddressCodes }: ConsentFacts) =>
  paymentMethod === PaymentType.Rewards && !!savedAddressCodes?.every((code) => FOREIGN_COUNTRIES.includes(code));
