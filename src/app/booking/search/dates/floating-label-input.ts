/*
 * Draws a label and a value that look like a form field, without an input element. Two host
 * classes drive the styles: "filled" shrinks the label and moves it up, and "active" colours the
 * text and widens the underline from nothing to full width.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Looks like a read-only field. The label takes the place of the value until there is one. */
@Component({
  selector: 'shared-floating-label-input',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.active]': 'active()', '[class.filled]': '!!value()' },
  template: `<span class="label">{{ label() }}</span> <span class="value">{{ value() }}</span>`,
  styles: `
    :host {
      position: relative;
      display: block;
      height: calc(18px + 2.375rem);
      padding: calc(10px + 1rem) 14px 0;
      border-bottom: 1px solid #9ca3af;
      font-weight: 600;
      line-height: 1.375rem;
      text-align: left;
      color: #374151;

      &::after {
        content: '';
        position: absolute;
        inset: auto 0 -1px;
        height: 2px;
        background: var(--color-primary);
        scale: 0 1;
        transition: scale 200ms;
      }
    }

    :host(.active) {
      border-color: transparent;
      color: var(--color-primary);

      &::after {
        scale: 1;
      }
    }

    .label {
      position: absolute;
      top: calc(9px + 0.5rem);
      left: 14px;
      font-weight: 400;
      transform-origin: left top;
      transition:
        translate 150ms,
        scale 150ms;
    }

    :host(.filled) .label {
      translate: 0 calc(-2px - 0.5rem);
      scale: 0.75;
    }
  `,
})
export class FloatingLabelInput {
  /**
   * Null, undefined and an empty string all count as no value, which leaves the label at full size
   * where the value would be.
   */
  readonly value = input<string | null>();
  readonly label = input('');
  /**
   * Set by the host, because the component doesn't handle focus itself.
   */
  readonly active = input(false, { transform: booleanAttribute });
}
