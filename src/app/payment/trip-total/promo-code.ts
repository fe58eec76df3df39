import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, effect, input, model, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { TagIcon } from '../../ui/icons/tag-icon';
import { XMarkIcon } from '../../ui/icons/x-mark-icon';

/** Takes a promo code, and shows the one that is applied. The host decides what happens to a typed code. */
@Component({
  selector: 'shared-promo-code',
  imports: [ButtonsLoading, ButtonsSecondary, FieldLabel, FormField, ReactiveFormsModule, TagIcon, TextInput, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './promo-code.html',
})
export class PromoCode implements OnInit {
  readonly appliedPromoCode = input<string | null>(null);
  /** The error message for the last code. */
  readonly errorMessage = input<string | null>(null);
  readonly loading = input(false);
  readonly prompt = input('Enter code');
  /** The value of the field until something else is typed. */
  readonly value = input('');
  /** What is in the field. A host that draws the field anew passes it in again. */
  readonly typed = model('');

  readonly applyCode = output<string>();
  readonly removePromo = output();

  protected readonly code = new FormControl('', {
    nonNullable: true,
    validators: () => (this.errorMessage() ? { refused: true } : null),
  });

  private lastValue = '';

  constructor() {
    this.code.valueChanges.pipe(takeUntilDestroyed()).subscribe((text) => this.typed.set(text));
    let wasLoading = false;
    effect(() => {
      const [isLoading, error, value] = [this.loading(), this.errorMessage(), this.value()];
      // A refused code stays in the field, so that it can be corrected.
      if (value !== this.lastValue || (wasLoading && !isLoading && !error)) this.code.setValue(value);
      [wasLoading, this.lastValue] = [isLoading, value];
      this.code.updateValueAndValidity();
      if (error) this.code.markAsTouched();
    });
  }

  ngOnInit() {
    if (!this.typed()) return;
    this.code.setValue(this.typed());
    this.lastValue = this.value();
  }

  protected onApply() {
    if (this.loading()) return;
    const code = this.code.value.trim();
    // A code can only be replaced, so the one that still applies comes back.
    if (!code) this.code.setValue(this.value());
    this.applyCode.emit(code);
  }

  protected onRemovePromo() {
    if (!this.loading()) this.removePromo.emit();
  }
}
