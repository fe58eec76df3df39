/*
 * Draws the phone number input in its main states from one list of countries and a few literal
 * numbers. The first input gets `form` as its parent, while the others get no parent form and take
 * their values from the template. The last one gets an empty list, which is how it looks while the
 * countries are still loading.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { PhoneNumberInput } from '../../widgets/phone-input/phone-number-input';
import { Sample } from './sample';

/** Phone numbers of several countries. */
@Component({
  selector: 'app-phone-section',
  imports: [PhoneNumberInput, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Empty, with a search in the list of countries">
      <shared-phone-number-input searchable [parentForm]="form" [countries]="countries" />
    </app-sample>
    <app-sample name="A stored number, a wrong one, disabled, and one before the countries have arrived">
      <div class="grid gap-3">
        <shared-phone-number-input required [countries]="countries" [phoneNumber]="{ countryCode: '52', nationalNumber: '2221234567' }" />
        <shared-phone-number-input required [countries]="countries" [phoneNumber]="{ countryCode: '1', nationalNumber: '5555555555' }" />
        <shared-phone-number-input disabled [countries]="countries" [phoneNumber]="{ countryCode: '1', nationalNumber: '3055550123' }" />
        <shared-phone-number-input asteriskOnLabel required [countries]="[]" />
      </div>
    </app-sample>
  `,
})
export class PhoneSection {
  /**
   * Starts without controls, and nothing in this class adds one.
   */
  protected readonly form = new FormGroup({});
  /**
   * Countries are listed by two-letter code, but the stored numbers carry a calling code such as
   * '52'. The United States, Canada, the Dominican Republic and Jamaica share calling code 1, so
   * '1' alone doesn't settle the country of 3055550123.
   */
  protected readonly countries = [
    { countryCode: 'US', name: 'United States of America' },
    { countryCode: 'CA', name: 'Canada' },
    { countryCode: 'CO', name: 'Colombia' },
    { countryCode: 'DO', name: 'Dominican Republic' },
    { countryCode: 'GB', name: 'United Kingdom of Great Britain and Northern Ireland' },
    { countryCode: 'JM', name: 'Jamaica' },
    { countryCode: 'MX', name: 'Mexico' },
  ];
}
