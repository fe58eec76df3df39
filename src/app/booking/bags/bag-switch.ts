import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** A labelled switch; pressing the switch or its label flips it. It keeps no state of its own. */
@Component({
  selector: 'app-bag-switch',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <label class="flex min-h-11 cursor-pointer items-center justify-between gap-4">
      <span class="text-sm font-semibold text-ink-navy">{{ label() }}</span>
      <input #box type="checkbox" role="switch" [id]="switchId()" [checked]="checked()" (change)="flip(box)" />
    </label>
  `,
  styles: `
    input {
      flex: none;
      appearance: none;
      width: 48px;
      height: 28px;
      padding: 2px;
      border-radius: 999px;
      background: #6b7280;
      cursor: pointer;
      transition: background-color 150ms;
    }

    input::before {
      content: '';
      display: block;
      width: 24px;
      height: 24px;
      border-radius: 50%;
      background: #fff;
      transition: translate 150ms;
    }

    input:checked {
      background: var(--color-primary);
    }

    input:checked::before {
      translate: 20px;
    }

    @media (forced-colors: active) {
      input {
        appearance: auto;
      }

      input::before {
        content: none;
      }
    }
  `,
})
export class BagSwitch {
  readonly label = input.required<string>();
  readonly switchId = input<string>();
  readonly checked = input.required<boolean>();

  readonly flipped = output();

  protected flip(box: HTMLInputElement) {
    // The page decides what pressing it does.
    box.checked = this.checked();
    this.flipped.emit();
  }
}
