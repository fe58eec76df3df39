import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { CheckboxV2Component } from '../../ui/checkbox/checkbox-v2-component';
import { CONSENT_TEXT } from './consent-text';
import { InternationalConsentService } from './international-consent-service';

/** The box with which a traveller allows the use of personal data. */
@Component({
  selector: 'shared-international-consent',
  imports: [CheckboxV2Component],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="rounded-xl border p-3" [class]="showError() ? 'border-danger' : 'border-transparent'">
      <shared-checkbox-v2
        checkboxId="international-consent"
        extraLabelClasses="[&_a]:text-primary [&_a]:underline"
        [checked]="hasConsented()"
        [hasError]="showError()"
        [labelText]="consentText"
        (isChecked)="toggleInternationalConsent.emit($event)"
      />
    </div>
    <p role="alert" class="mt-1 min-h-[18px] px-3 text-[0.8125rem] leading-[1.125rem] text-danger">
      @if (showError()) {
        Checking this box is required to complete purchase.
      }
    </p>
  `,
})
export class InternationalConsent {
  readonly toggleInternationalConsent = output<boolean>();

  private readonly consent = inject(InternationalConsentService);
  protected readonly hasConsented = this.consent.hasConsented;
  protected readonly showError = computed(() => this.consent.attemptedToContinueWithoutConsent() && !this.hasConsented());
  // Safe, because this text is part of the app.
  protected readonly consentText = inject(DomSanitizer).bypassSecurityTrustHtml(CONSENT_TEXT);
}
