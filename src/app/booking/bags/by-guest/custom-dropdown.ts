import { booleanAttribute, ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';
import { ChevronV2 } from '../../../ui/icons/chevron-v2';

export interface DropdownOption {
  uid: string;
  title: string;
  subtitle?: string;
}

/** A line that shows the chosen option and opens a list to choose another. With a single option it is a plain label. */
@Component({
  selector: 'booking-mobile-custom-dropdown',
  imports: [ChevronV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative flex items-center justify-between gap-3 py-3' },
  template: `
    <div class="min-w-0">
      <p class="truncate font-heading font-semibold text-ink-navy" [class]="modalStyling() ? 'text-sm' : 'text-xl leading-7'">
        {{ selectedOption()?.title }}
      </p>
      @if (!modalStyling() && selectedOption()?.subtitle) {
        <p class="text-xs leading-4 text-muted uppercase">{{ selectedOption()?.subtitle }}</p>
      }
    </div>
    @if (options().length > 1) {
      <shared-chevron-v2 class="shrink-0 text-primary" [class]="modalStyling() ? 'size-4' : 'size-6'" direction="down" />
      <!-- An invisible native select lies over the line, because every phone and screen reader can handle it. -->
      <select
        #select
        class="absolute inset-0 size-full cursor-pointer appearance-none text-base opacity-0"
        [attr.aria-label]="label()"
        (change)="optionSelected(select.value)"
      >
        @for (option of options(); track option.uid) {
          <option [value]="option.uid" [selected]="option === selectedOption()">{{ option.title }}</option>
        }
      </select>
    }
  `,
  styles: `
    :host:has(:focus-visible) {
      outline: 2px solid var(--color-primary);
      outline-offset: 2px;
    }
  `,
})
export class CustomDropdown<T extends DropdownOption> {
  readonly options = input.required<readonly T[]>();
  readonly optionInput = input<T>();
  readonly modalStyling = input(false, { transform: booleanAttribute });
  readonly label = input('');

  readonly optionSelectedEmitter = output<T>();

  protected readonly selectedOption = linkedSignal(() => this.optionInput() ?? this.options()[0]);

  protected optionSelected(uid: string) {
    const option = this.options().find((each) => each.uid === uid);
    if (!option) return;
    this.selectedOption.set(option);
    if (option !== this.optionInput()) this.optionSelectedEmitter.emit(option);
  }
}
