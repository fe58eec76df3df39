import type { AfterContentChecked } from '@angular/core';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { NgControl } from '@angular/forms';
import { ExclamationCircleIcon } from '../icons/exclamation-circle-icon';
import { createControlValidation } from './control-validation';
import { ErrorMessages } from './error-messages';
import type { ErrorMap } from './error-texts';
import { errorTexts } from './error-texts';
import { FormFieldHint } from './form-field-hint';
import { FormFieldSuffix } from './form-field-suffix';
import type { FormFieldFrame } from './form-field-token';
import { FORM_FIELD } from './form-field-token';

let fieldCount = 0;

/** One control with its label, hint and error messages, tied together for eyes and screen readers. */
@Component({
  selector: 'shared-form-field',
  imports: [ErrorMessages, ExclamationCircleIcon],
  providers: [{ provide: FORM_FIELD, useExisting: FormField }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './form-field.html',
})
export class FormField implements FormFieldFrame, AfterContentChecked {
  /** Texts of this field's own, laid over the default ones. */
  readonly errorMap = input<ErrorMap>({});

  private readonly binding = contentChild(NgControl, { descendants: true });
  private readonly boundElement = contentChild<NgControl, ElementRef<HTMLElement>>(NgControl, { descendants: true, read: ElementRef });
  private readonly hint = contentChild(FormFieldHint);
  private readonly suffix = contentChild(FormFieldSuffix);

  private readonly number = fieldCount++;
  readonly labelId = `shared-form-field-label-${this.number}`;
  readonly controlId = `shared-form-field-control-${this.number}`;
  protected readonly errorId = `shared-form-field-error-${this.number}`;
  protected readonly hintId = `shared-form-field-hint-${this.number}`;

  private readonly lifetime = inject(DestroyRef);
  private readonly validation = computed(() => createControlValidation(this.binding() ?? null, this.lifetime));
  readonly showErrors = computed(() => this.validation().showErrors());
  protected readonly errorMessages = computed(() => errorTexts(this.validation().controlErrors(), this.errorMap()));

  private readonly hasCustomIndicator = signal(false);
  protected readonly showErrorIcon = computed(() => this.showErrors() && !this.suffix() && !this.hasCustomIndicator());
  protected readonly isFocused = signal(false);

  constructor() {
    // A control may be a component that draws its own button, so it is described once everything stands.
    afterRenderEffect(() => {
      const parts = [this.hint() && this.hintId, this.showErrors() && this.errorId].filter(Boolean);
      const control = formElement(this.boundElement()?.nativeElement);
      if (parts.length) control?.setAttribute('aria-describedby', parts.join(' '));
      else control?.removeAttribute('aria-describedby');
    });
  }

  ngAfterContentChecked() {
    this.validation().init();
  }

  setHasCustomIndicator(hasIndicator: boolean) {
    this.hasCustomIndicator.set(hasIndicator);
  }

  /** Reaching a button beside the control doesn't focus the field; going there from the control keeps it focused. */
  protected enter({ target }: FocusEvent) {
    if (!(target as Element).closest('[sharedFormFieldPrefix], [sharedFormFieldSuffix]')) this.isFocused.set(true);
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent) {
    if (!(currentTarget as Element).contains(relatedTarget as Node | null)) this.isFocused.set(false);
  }
}

/** The element that takes the focus: the bound one, or the first inside it. */
function formElement(bound: HTMLElement | undefined) {
  const native = 'input, textarea, select, button';
  return bound?.matches(native) ? bound : bound?.querySelector(native);
}
