import { booleanAttribute, ChangeDetectionStrategy, Component, computed, HostAttributeToken, inject, input, output } from '@angular/core';

const sizes: Readonly<Record<string, string | undefined>> = { medium: '24px', large: '32px' };

/** The older checkbox in three sizes. It has no state of its own: the page listens to `onChange` and sets `checked`. */
@Component({
  selector: 'shared-checkbox',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex items-center gap-3' },
  template: `
    <input
      #box
      class="kit-choice"
      type="checkbox"
      [class.kit-choice-dark]="backgroundColor() === 'dark'"
      [style.--size]="size()"
      [id]="checkboxId()"
      [checked]="checked()"
      [attr.tabindex]="isHidden ? -1 : null"
      (change)="onChange.emit(box.checked)"
      (keyup.enter)="box.click()"
    />
    @if (labelText()) {
      <label class="cursor-pointer" [class]="labelLook()" [for]="checkboxId()">{{ labelText() }}</label>
    }
  `,
})
export class Checkbox {
  readonly checkboxId = input(Math.random().toString(36).slice(2, 7));
  readonly labelText = input('Choose this option.');
  readonly labelSize = input('default');
  readonly labelColor = input('primary-dark');
  readonly checked = input(false, { transform: booleanAttribute });
  readonly checkboxSize = input('default');
  readonly backgroundColor = input('default');

  readonly onChange = output<boolean>();

  /** A page that hides the checkbox from screen readers has another control around it, so Tab skips the checkbox. */
  protected readonly isHidden = inject(new HostAttributeToken('aria-hidden'), { optional: true }) === 'true';
  protected readonly size = computed(() => sizes[this.checkboxSize()] ?? '20px');
  protected readonly labelLook = computed(() => [
    this.labelColor().includes('white') ? 'text-white' : 'text-ink-navy',
    this.labelSize() === 'sm' ? 'text-sm' : '',
  ]);
}
