/*
 * Inherits its behaviour from `InsuranceCardV2`, including the inputs, the output and the host's
 * click listener. Angular doesn't inherit `imports` or the template, so both are repeated here,
 * and a component newly used in the shared template has to be imported in both classes.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { RadioInput } from '../../ui/form-field/radio-input';
import { ArrowPathIcon } from '../../ui/icons/arrow-path-icon';
import { BoardingPassIcon } from '../../ui/icons/boarding-pass-icon';
import { CheckedBagIconPlain } from '../../ui/icons/checked-bag-icon-plain';
import { ClockIcon } from '../../ui/icons/clock-icon';
import { Callout } from '../../widgets/callout/callout';
import { FoldLine } from '../summary/fold-line';
import { InsuranceCardV2 } from './insurance-card-v2';

/** Offers trip protection like `InsuranceCardV2`, with the texts of the older page. */
@Component({
  selector: 'shared-insurance-card',
  imports: [ArrowPathIcon, BoardingPassIcon, Callout, CheckedBagIconPlain, ClockIcon, CurrencyPipe, FoldLine, Hyperlink, RadioInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './insurance-card.html',
})
export class InsuranceCard extends InsuranceCardV2 {
  /**
   * Replaces the whole object rather than merging it, so both keys must be present.
   */
  protected override readonly texts = { required: 'Select Yes or No to Continue', no: 'No, I will travel without this insurance plan.' };
}
