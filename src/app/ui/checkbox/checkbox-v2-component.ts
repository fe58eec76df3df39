import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { SafeHtml } from '@angular/platform-browser';

const labelSizes: Readonly<Record<string, string | undefined>> = {
  xxs: 'text-[0.625rem]',
  xs: 'text-xs',
  md: 'text-base',
  lg: 'text-xl',
  xl: 'text-[1.75rem] leading-9',
  xxl: 'text-4xl',
  'normal-xs': 'text-xs',
  'normal-md': 'text-base',
};

/** A checkbox with a label. It has no state of its own: the page listens to `isChecked` and sets `checked`. */
@Component({
  selector: 'shared-checkbox-v2',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex items-start gap-3' },
  template: `
    <input
      #box
      class="kit-choice -mt-0.5"
      type="checkbox"
      style="--size: 20px"
      [class.kit-choice-invalid]="hasError()"
      [id]="checkboxId()"
      [name]="name()"
      [checked]="checked()"
      [disabled]="disabled()"
      [attr.aria-invalid]="hasError() || null"
      (change)="isChecked.emit(box.checked)"
    />
    <span>
      <label [class]="look()" [for]="checkboxId()">
        @if (isText()) {
          {{ labelText() }}
        } @else {
          <span [innerHTML]="labelText()"></span>
        }
        @if (!disableExtraContentClick()) {
          <ng-container [ngTemplateOutlet]="extraContent" />
        }
      </label>
      @if (disableExtraContentClick()) {
        <ng-container [ngTemplateOutlet]="extraContent" />
      }
      <ng-template #extraContent><ng-content /></ng-template>
    </span>
  `,
})
export class CheckboxV2Component {
  readonly checkboxId = input(Math.random().toString(36).slice(2, 7));
  /** Plain text, or HTML that the app has marked as trusted. Only constants may be trusted, never text from outside. */
  readonly labelText = input<string | SafeHtml>('Choose this option.');
  readonly labelSize = input('default');
  readonly fontClass = input('');
  readonly labelColor = input('default');
  readonly checked = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Pressing the content beside the label, such as an icon with a tooltip, doesn't tick the box. */
  readonly disableExtraContentClick = input(false, { transform: booleanAttribute });
  readonly name = input('');
  readonly extraLabelClasses = input('');
  readonly labelStyleClasses = input('');
  readonly hasError = input(false, { transform: booleanAttribute });

  readonly isChecked = output<boolean>();

  protected readonly isText = computed(() => typeof this.labelText() === 'string');
  // A single string, because Angular ignores entries of a class list that contain several classes.
  protected readonly look = computed(() =>
    [
      this.disabled() ? 'cursor-not-allowed text-muted' : 'cursor-pointer',
      labelSizes[this.labelSize()] ?? 'text-sm',
      this.labelColor() === 'default' ? '' : this.labelColor(),
      this.fontClass(),
      this.extraLabelClasses(),
      this.labelStyleClasses(),
    ].join(' '),
  );
}
