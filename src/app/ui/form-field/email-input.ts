import { Directive, inject } from '@angular/core';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';

/** Makes a text box one for an email address. */
@Directive({
  selector: 'input[appEmailInput]',
  host: {
    type: 'text',
    autocapitalize: 'off',
    autocorrect: 'off',
    spellcheck: 'false',
    placeholder: 'name@example.com',
    '[attr.inputmode]': 'hasKeyboards() ? "email" : null',
  },
})
export class EmailInput {
  protected readonly hasKeyboards = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HtmlInputTypes);
}
