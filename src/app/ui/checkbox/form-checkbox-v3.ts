import type { AfterContentChecked } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  DestroyRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { NgControl } from '@angular/forms';
import { createControlValidation } from '../form-field/control-validation';
import { ErrorMessages } from '../form-field/error-messages';
import type { ErrorMap } from '../form-field/error-texts';
import { errorTexts } from '../form-field/error-texts';

/** Puts a checkbox beside its label, with the control's error messages below. */
@Component({
  selector: 'shared-form-checkbox-v3',
  imports: [ErrorMessages],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '(focusin)': 'isUnvisited.set(false)' },
  template: `
    <div class="kit-choice-frame" [class.kit-choice-frame-top]="alignTop()">
      <ng-content select="input" />
      <ng-content select="label" />
    </div>
    <app-error-messages [messages]="messages()" [isUnvisited]="isUnvisited()" />
  `,
})
export class FormCheckboxV3 implements AfterContentChecked {
  readonly alignTop = input(false, { transform: booleanAttribute });
  readonly errorMap = input<ErrorMap>({});

  protected readonly isUnvisited = signal(true);
  private readonly binding = contentChild(NgControl);
  private readonly lifetime = inject(DestroyRef);
  private readonly validation = computed(() => createControlValidation(this.binding() ?? null, this.lifetime));
  protected readonly messages = computed(() => {
    const { showErrors, controlErrors } = this.validation();
    return showErrors() ? errorTexts(controlErrors(), this.errorMap()) : [];
  });

  ngAfterContentChecked() {
    this.validation().init();
  }
}
