import type { AfterContentChecked } from '@angular/core';
import { computed, DestroyRef, Directive, inject, input, linkedSignal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import type { ErrorMap } from '../form-field/error-texts';
import { errorTextsInMapOrder } from '../form-field/error-texts';
import { watchControl } from '../form-field/watch-control';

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

  ngAfterContentChecked() {
    this.state().follow();
  }
}
