interface Outcome {
  /** The flight that stays has become dearer than what comes back. */
  isDue: boolean;
  isCancelNoFlexFlow: boolean;
  receivingCredit: boolean;
  receivingRefund: boolean;
}

/** Names what a cancellation brings, and promises no money where none comes back. */
export function cancelButtonText({ isDue, isCancelNoFlexFlow, receivingCredit, receivingRefund }: Outcome) {
  if (isDue) return 'Continue To Payment';
  if (isCancelNoFlexFlow || (!receivingCredit && !receivingRefund)) return 'Cancel Now';
  if (!receivingRefund) return 'Get Flight Credit';
  return receivingCredit ? 'Credit and Refund Payment' : 'Refund Original Payment';
}
