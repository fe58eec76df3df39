interface Outcome {
  /** The price increase of the remaining flights is higher than the refund. */
  isDue: boolean;
  isCancelNoFlexFlow: boolean;
  receivingCredit: boolean;
  receivingRefund: boolean;
}

/** The button's label, which names the outcome of the cancellation and doesn't promise money if there is none. */
export function cancelButtonText({ isDue, isCancelNoFlexFlow, receivingCredit, receivingRefund }: Outcome) {
  if (isDue) return 'Continue To Payment';
  if (isCancelNoFlexFlow || (!receivingCredit && !receivingRefund)) return 'Cancel Now';
  if (!receivingRefund) return 'Get Flight Credit';
  return receivingCredit ? 'Credit and Refund Payment' : 'Refund Original Payment';
}
