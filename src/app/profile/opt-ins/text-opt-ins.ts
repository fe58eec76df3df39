/*
 * Shows the checkboxes for text messages, bound to two controls that the parent owns. Flight
 * alerts are always displayed, marketing texts only if the feature flag is on and the traveller
 * isn't under 18. An effect decides from the inputs which of the two can be changed.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { FeatureFlag } from '../../core/model/feature-flag';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { setEnabled } from './set-enabled';

/** Asks which text messages the traveller wants to receive. */
@Component({
  selector: 'app-text-opt-ins',
  imports: [CheckboxInput, FieldLabel, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <label sharedLabel>
      <input sharedCheckbox type="checkbox" [formControl]="controls().smsOperations" />Text me flight alerts about my upcoming trips
    </label>
    @if (hasMarketing() && !isUnder18()) {
      <label sharedLabel [class.sms-marketing-disabled]="isMarketingOn()">
        <input sharedCheckbox type="checkbox" [formControl]="controls().smsMarketing" />Text me Tavro marketing updates, including new
        routes, destinations and fare sales
        <span class="text-muted">(To opt-out, text STOP to 482716)</span>
      </label>
    }
  `,
})
export class TextOptIns {
  readonly controls = input.required<Record<'smsOperations' | 'smsMarketing', FormControl<boolean>>>();
  /** Whether there is a phone number and the current settings have been read. */
  readonly canText = input(false);
  /**
   * Locks the marketing box, because this consent can only be withdrawn by text message.
   */
  readonly isMarketingOn = input(false);
  /**
   * Only hides the marketing box. Its control keeps its value and is still enabled or disabled
   * below.
   */
  readonly isUnder18 = input(false);

  protected readonly hasMarketing = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.SmsMarketing);

  constructor() {
    // Both calls read `canText`, so without a number or known settings both boxes are disabled.
    effect(() => {
      setEnabled(this.controls().smsOperations, this.canText());
      // With `canText` true and marketing already on, this box is locked while the flight alerts
      // stay editable.
      setEnabled(this.controls().smsMarketing, this.canText() && !this.isMarketingOn());
    });
  }
}
