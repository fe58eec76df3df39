import { PromoErrorCode } from '../../core/model/api-errors';
import type { ErrorContext } from './report';
import { isRequestContext } from './report';

const { PC1, PC2, PC3, PC10, PC11 } = PromoErrorCode;
const PROMO_CODE_ERRORS: readonly string[] = [PC1, PC2, PC3, PC10, PC11];

/** Whether a promotion was refused, which is no fault of the app. */
export const isPromoCodeError = ({ message }: Error) => PROMO_CODE_ERRORS.includes(message);

/** Whether a request got no answer and its address contains `url`. */
export const isUrlErrorWithoutStatus = (context: ErrorContext | undefined, url: string) =>
  isRequestContext(context) && context.request.url.includes(url) && !(context.error as { status?: number } | null)?.status;
