import { formatNumber } from '@angular/common';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import type { OfferMetadata } from './offer-metadata';

/** The name of a benefit wherever it is offered, reviewed or confirmed. Empty if the benefit contains nothing. */
export function benefitName(code: ChoiceBenefitCode | undefined, { amount, percentage, quantity }: OfferMetadata): string {
  switch (code) {
    case ChoiceBenefitCode.BNDL:
      return quantity ? `${quantity} Single-use Bundle Upgrade${quantity > 1 ? 's' : ''}` : '';
    case ChoiceBenefitCode.TQPT:
      return amount ? `${formatNumber(amount, 'en-US')} ${LOYALTY_REWARD_NAME}` : '';
    case ChoiceBenefitCode.BDDY:
      return percentage ? `Multi-use ${percentage}% Buddy Discount` : '';
    default:
      return '';
  }
}

/** The benefits in one sentence, starting with the discount: "A …, …, and …". */
export function benefitSentence(benefits: readonly { name: ChoiceBenefitCode; metadata: OfferMetadata }[]) {
  const order = [ChoiceBenefitCode.BDDY, ChoiceBenefitCode.BNDL, ChoiceBenefitCode.TQPT];
  const names = [...benefits]
    .sort((a, b) => order.indexOf(a.name) - order.indexOf(b.name))
    .map(({ name, metadata }) => (name === ChoiceBenefitCode.BDDY ? 'A ' : '') + benefitName(name, metadata));
  const last = names.pop() ?? '';
  const list = names.length ? `${names.join(', ')}${names.length > 1 ? ',' : ''} and ${last}` : last;
  return `${list} ${names.length ? 'have' : 'has'} been added to your account.`;
}
