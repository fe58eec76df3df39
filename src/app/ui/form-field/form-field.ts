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
import type { AbstractControl } from '@angular/forms';
import { NgControl } from '@angular/forms';
import { ExclamationCircleIcon } from '../icons/exclamation-circle-icon';
import { createControlValidation } from './control-validation';
import { describe, formElement } from './describe';
import { ErrorMessages } from './error-messages';
import type { ErrorMap } from './error-texts';
import { errorTexts } from './error-texts';
import { FormFieldHint } from './form-field-hint';
import { FormFieldSuffix } from './form-field-suffix';
import type { FormFieldFrame } from './form-field-token';
import { FORM_FIELD } from './form-field-token';

let fieldCount = 0;

/** A control with its label, hint and error messages, which are connected for screen readers too. */
@Component({
  selector: 'shared-form-field',
  imports: [ErrorMessages, ExclamationCircleIcon],
  providers: [{ provide: FORM_FIELD, useExisting: FormField }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-start', '(focusin)': 'isUnvisited.set(false)' },
  templateUrl: './form-field.html',
})
export class FormField implements FormFieldFrame, AfterContentChecked {
  /** This field's own error messages, which override the default ones. */
  readonly errorMap = input<ErrorMap>({});
  /** The control whose errors are shown, if the content doesn't bind it itself. */
  readonly control = input<AbstractControl | null>();

  private readonly bound = contentChild(NgControl, { descendants: true });
  private readonly boundElement = contentChild<NgControl, ElementRef<HTMLElement>>(NgControl, { descendants: true, read: ElementRef });
  private readonly hint = contentChild(FormFieldHint);
  private readonly suffix = contentChild(FormFieldSuffix);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly number = fieldCount++;
  readonly labelId = `shared-form-field-label-${this.number}`;
  readonly controlId = `shared-form-field-control-${this.number}`;
  protected readonly errorId = `shared-form-field-error-${this.number}`;
  protected readonly hintId = `shared-form-field-hint-${this.number}`;
  /** Differs from `controlId` if the control has an id of its own. */
  readonly labelledId = signal(this.controlId);

  private readonly lifetime = inject(DestroyRef);
  protected readonly validation = computed(() => {
    const control = this.control();
    return createControlValidation(control ? { control } : (this.bound() ?? null), this.lifetime);
  });
  readonly showErrors = computed(() => this.validation().showErrors());
  protected readonly hasHint = computed(() => !!this.hint());
  /** Error messages in which one kind of field differs from the others. */
  protected readonly ownTexts: ErrorMap = {};
  protected readonly errorMessages = computed(() =>
    this.showErrors() ? errorTexts(this.validation().controlErrors(), { ...this.ownTexts, ...this.errorMap() }) : [],
  );

  private readonly hasCustomIndicator = signal(false);
  protected readonly showErrorIcon = computed(() => this.showErrors() && !this.suffix() && !this.hasCustomIndicator());
  protected readonly isFocused = signal(false);
  protected readonly isUnvisited = signal(true);

  constructor() {
    // The control may be a component that draws its own button, so this waits until everything is rendered.
    afterRenderEffect(() => {
      const isWrong = this.showErrors();
      const control = formElement(this.boundElement()?.nativeElement ?? this.host.querySelector('.kit-field-slot'));
      if (!control) return;
      control.id ||= this.controlId;
      this.labelledId.set(control.id);
      if (isWrong) control.setAttribute('aria-invalid', 'true');
      else control.removeAttribute('aria-invalid');
      describe(control, { [this.hintId]: this.hasHint(), [this.errorId]: isWrong });
    });
  }

  ngAfterContentChecked() {
    this.validation().init();
  }

  setHasCustomIndicator(hasIndicator: boolean) {
    this.hasCustomIndicator.set(hasIndicator);
  }

  /** Focusing a button beside the control doesn't make the field look focused, unless the focus comes from the control. */
  protected enter({ target }: FocusEvent) {
    if (!(target as Element).closest('[sharedFormFieldPrefix], [sharedFormFieldSuffix]')) this.isFocused.set(true);
  }

  protected leave({ currentTarget, relatedTarget }: FocusEvent) {
    if (!(currentTarget as Element).contains(relatedTarget as Node | null)) this.isFocused.set(false);
  }
}
