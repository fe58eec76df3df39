import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { DietCode } from './menu-lists';
import { dietLabels } from './menu-lists';

/** The symbols after a snack that show who can eat it, each in its own colour. */
@Component({
  selector: 'app-diet-codes',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (code of codes(); track code) {
      <abbr class="ml-1.5 text-sm font-semibold no-underline" [class]="colors[code]" [title]="labels[code]">
        <span aria-hidden="true">{{ code }}</span><span class="sr-only">{{ labels[code] }}</span>
      </abbr>
    }
  `,
})
export class DietCodes {
  readonly codes = input<readonly DietCode[]>([]);
  protected readonly labels = dietLabels;
  protected readonly colors: Readonly<Record<DietCode, string>> = { DF: 'text-sunset-pink-700', V: 'text-green-800', GF: 'text-navy' };
}
