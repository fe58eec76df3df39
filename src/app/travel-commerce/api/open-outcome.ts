import { errorEntryOf } from '../../core/api/failure';

/** Whether a partner may have sold all the same, and charged the card: it has said neither yes nor no. */
export function isOutcomeOpen(failure: unknown) {
  const { code } = errorEntryOf(failure);
  return typeof code === 'number' && !(code >= 400 && code < 500);
}
