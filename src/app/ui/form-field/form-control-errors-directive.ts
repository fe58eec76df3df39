import type { AfterContentChecked } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  HostAttributeToken,
  inject,
  input,
  inputBinding,
  signal,
  ViewContainerRef,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormGroupDirective, NgControl, StatusChangeEvent } from '@angular/forms';
import { EMPTY } from 'rxjs';
import { ErrorMessages } from './error-messages';
import type { ErrorMap } from './error-texts';
import { errorTexts } from './error-texts';
import { watchControl } from './watch-control';

let count = 0;

/** Shows a control's messages right below it, as soon as the control holds a value or has been touched. */
@Directive({
  host: {
    '(focusout)': 'hasBeenLeft.set(true)',
    '[class.kit-framed-invalid]': 'hasMessages()',
    '[attr.aria-invalid]': 'hasMessages() || null',
    '[attr.aria-describedby]': 'describedBy()',
  },
})
export abstract class FormControlErrorsDirective implements AfterContentChecked {
  readonly errorMap = input<ErrorMap>({});
  /** Typing is not judged before the field has been left once. */
  readonly validateOnBlur = input(false, { transform: booleanAttribute });
  /** Nothing is judged before the form around it has been submitted. */
  readonly validateOnSubmit = input(false, { transform: booleanAttribute });
  readonly autoFocus = input(false, { transform: booleanAttribute });

  private readonly form = inject(FormGroupDirective, { optional: true });
  private readonly submits = toSignal<unknown>(this.form?.ngSubmit ?? EMPTY);
  protected readonly hasBeenLeft = signal(false);
  /** A value that stood here from the start is not judged before something has happened to it. */
  private hasChanged = false;
  private readonly control = watchControl(inject(NgControl, { self: true }), inject(DestroyRef), (control, event) => {
    this.hasChanged ||= event instanceof StatusChangeEvent;
    return {
      errors: control.errors,
      isTouched: control.touched,
      hasValue: String(control.value ?? '') !== '',
      hasChanged: this.hasChanged,
    };
  });

  private readonly errors = computed(() => {
    this.submits();
    const control = this.control.value();
    if (!control || (this.validateOnSubmit() && !this.form?.submitted)) return null;
    // A form that was sent off is judged with all that stood in it.
    const isValueJudged = this.validateOnSubmit() || (control.hasChanged && (!this.validateOnBlur() || this.hasBeenLeft()));
    return control.isTouched || (control.hasValue && isValueJudged) ? control.errors : null;
  });
  protected readonly messages = computed(() => errorTexts(this.errors(), this.errorMap()));
  protected readonly hasMessages = computed(() => this.messages().length > 0);

  private readonly messagesId = `form-control-errors-${count++}`;
  private readonly ownDescription = inject(new HostAttributeToken('aria-describedby'), { optional: true });
  protected readonly describedBy = computed(
    () => [this.ownDescription, this.hasMessages() && this.messagesId].filter(Boolean).join(' ') || null,
  );

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const below = inject(ViewContainerRef).createComponent(ErrorMessages, { bindings: [inputBinding('messages', this.messages)] });
    (below.location.nativeElement as HTMLElement).id = this.messagesId;
    afterNextRender(() => {
      if (this.autoFocus()) element.focus();
    });
  }

  ngAfterContentChecked() {
    this.control.follow();
  }
}
