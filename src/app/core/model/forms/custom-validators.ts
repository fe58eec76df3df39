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
 * The validators of all forms. They report error keys, whose texts are in `inputErrorMap`. Import the checks behind them, such as `isAdult`
 * and `getCreditCardType`, from their own files.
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
