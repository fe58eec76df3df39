/*
 * Turns what is known about a member and an application into one placement state. The checks run
 * in order and the first that fits decides, so a card holder gets EARN whatever the other values
 * are.
 */
import { BarclaysErrorCode } from './application-failure';
import { CheckoutPlacementState, PostbackDecision, PrescreenDecisionStatus } from './offer-model';

const { APPLY, PREAPPROVED_APPLY, PENDING, APPROVED, EARN } = CheckoutPlacementState;
const { BA21, BA22, BA23, BA24, BA25, BA26 } = BarclaysErrorCode;

interface Known {
  isCardHolder: boolean;
  decision: PostbackDecision | null;
  error: BarclaysErrorCode | null;
  prescreenDecision: string | null;
}

/** What the offer says to this member at the moment. */
export function placementOf({ isCardHolder, decision, error, prescreenDecision }: Known): CheckoutPlacementState {
  const apply = prescreenDecision === (PrescreenDecisionStatus.APPROVED as string) ? PREAPPROVED_APPLY : APPLY;
  if (isCardHolder) return EARN;
  if (decision === PostbackDecision.Approved) return APPROVED;
  // No decision (null) ends here too. Below this line, the decision is pending or an error.
  if (decision !== PostbackDecision.Pending && decision !== PostbackDecision.Error) return apply;
  // With a preapproved member, BA22 gives APPLY, BA25 gives PREAPPROVED_APPLY, and no error gives
  // PENDING.
  if (error && [BA21, BA22, BA23].includes(error)) return APPLY;
  return error && [BA24, BA25, BA26].includes(error) ? apply : PENDING;
}
