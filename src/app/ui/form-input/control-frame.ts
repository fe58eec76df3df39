import type { AfterContentChecked } from '@angular/core';
import {
  afterNextRender,
  afterRenderEffect,
  computed,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import type { ErrorMap } from '../form-field/error-texts';
import { errorTextsInMapOrder } from '../form-field/error-texts';
import { watchControl } from '../form-field/watch-control';

let count = 0;

/** What the older frames share: the page hands them the control whose messages they list, each with an asterisk before it. */
@Directive()
export abstract class ControlFrame implements AfterContentChecked {
  readonly control = input<AbstractControl | null>();
  readonly label = input<string | null>();
  /** The id of the control that the label names. */
  readonly for = input<string | null>();
  readonly errorMap = input<ErrorMap>({});

  /** The frame's own texts, in the order in which messages are listed. */
  protected abstract readonly ownTexts: ErrorMap;
  /** A text that the page has once given stays. */
  private readonly texts = linkedSignal<ErrorMap, ErrorMap>({
    source: this.errorMap,
    computation: (given, previous) => ({ ...(previous?.value ?? this.ownTexts), ...given }),
  });

  private readonly lifetime = inject(DestroyRef);
  private readonly state = computed(() =>
    watchControl({ control: this.control() ?? null }, this.lifetime, ({ invalid, touched, errors, value }) => ({
      showErrors: invalid && touched,
      errors,
      length: String(value ?? '').length,
    })),
  );
  protected readonly showErrors = computed(() => !!this.state().value()?.showErrors);
  protected readonly length = computed(() => this.state().value()?.length ?? 0);
  protected readonly messages = computed(() => {
    // Read even while nothing shows, or a text given meanwhile would be lost.
    const texts = this.texts();
    return this.showErrors() ? errorTextsInMapOrder(this.state().value()!.errors, texts).map((text) => `*${text}`) : [];
  });

  protected readonly messagesId = `control-frame-messages-${count++}`;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const control = () => host.querySelector('.kit-field-slot > :is(input, select, textarea)');
    // The page's own control stands in the frame, and a screen reader asks it what is wrong.
    afterNextRender(() => {
      const own = control()?.getAttribute('aria-describedby');
      control()?.setAttribute('aria-describedby', own ? `${own} ${this.messagesId}` : this.messagesId);
    });
    afterRenderEffect(() => {
      if (this.showErrors()) control()?.setAttribute('aria-invalid', 'true');
      else control()?.removeAttribute('aria-invalid');
    });
  }

  ngAfterContentChecked() {
    this.state().follow();
  }
}
