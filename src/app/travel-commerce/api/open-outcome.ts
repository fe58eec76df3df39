import { errorEntryOf } from '../../core/api/failure';

/** Whether a failure leaves the outcome open. Without a clear yes or no, the partner may have sold the item and charged the card. */
export function isOutcomeOpen(failure: unknown) {
  const { code } = errorEntryOf(failure);
  return typeof code === 'number' && !(code >= 400 && code < 500);
}
