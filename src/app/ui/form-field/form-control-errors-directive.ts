import type { AfterContentChecked } from '@angular/core';
import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  inputBinding,
  signal,
  ViewContainerRef,
} from '@angular/core';
import { NgControl } from '@angular/forms';
import { createControlValidation } from './control-validation';
import { describe, formElement } from './describe';
import { ErrorMessages } from './error-messages';
import type { ErrorMap } from './error-texts';
import { errorTexts } from './error-texts';

let count = 0;

/** Shows a control's error messages right below it. For controls without a `shared-form-field` around them, which would do the same. */
@Directive({ host: { '[class.kit-framed-invalid]': 'showErrors()', '(focusin)': 'isUnvisited.set(false)' } })
export abstract class FormControlErrorsDirective implements AfterContentChecked {
  readonly errorMap = input<ErrorMap>({});
  readonly autoFocus = input(false, { transform: booleanAttribute });

  protected readonly validation = createControlValidation(inject(NgControl, { self: true }), inject(DestroyRef));
  protected readonly showErrors = computed(() => this.areErrorsDue());
  protected readonly isUnvisited = signal(true);
  private readonly messages = computed(() => (this.showErrors() ? errorTexts(this.validation.controlErrors(), this.errorMap()) : []));

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const below = inject(ViewContainerRef).createComponent(ErrorMessages, {
      bindings: [inputBinding('messages', this.messages), inputBinding('isUnvisited', this.isUnvisited)],
    });
    const messagesId = ((below.location.nativeElement as HTMLElement).id = `form-control-errors-${count++}`);
    afterRenderEffect(() => describe(formElement(element) ?? element, { [messagesId]: this.showErrors() }));
    afterNextRender(() => {
      if (this.autoFocus()) formElement(element)?.focus();
    });
  }

  ngAfterContentChecked() {
    this.validation.init();
  }

  protected areErrorsDue() {
    return this.validation.showErrors();
  }
}
