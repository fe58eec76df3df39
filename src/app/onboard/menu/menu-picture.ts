import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A picture on the menu: one for wide screens, and optionally another for narrow ones. The host element determines its size. */
@Component({
  selector: 'app-menu-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block overflow-hidden' },
  template: `
    <picture>
      <source media="(width >= 48rem)" [srcset]="wide()" />
      <img class="size-full object-cover" loading="lazy" [src]="narrow() || wide()" [alt]="text()" />
    </picture>
  `,
})
export class MenuPicture {
  readonly wide = input('');
  readonly narrow = input<string>();
  readonly text = input('');
}
