import * as accountRules from './account-rules';
import * as addressRules from './address-rules';
import * as ageRules from './age-rules';
import * as cardRules from './card-rules';
import * as choiceRules from './choice-rules';
import * as contactRules from './contact-rules';
import * as dateRules from './date-rules';
import * as nameRules from './name-rules';
import * as unaccompaniedMinorsRule from './unaccompanied-minors-rule';

/**
 * The rules from which every form builds its fields. They report error keys; the texts stand in `inputErrorMap`.
 * What the rules ask, such as `isAdult` and `getCreditCardType`, is imported from its own file.
 */
export const CustomValidators = {
  ...nameRules,
  ...contactRules,
  ...addressRules,
  ...accountRules,
  ...choiceRules,
  ...dateRules,
  ...ageRules,
  ...unaccompaniedMinorsRule,
  ...cardRules,
};
