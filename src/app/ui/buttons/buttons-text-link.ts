import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowLeftMicro, heroArrowRightMicro, heroArrowRightStartOnRectangleMicro } from '@ng-icons/heroicons/micro';

/** The older text link. Only the style "tertiary-mobile" shows arrows, and "logout" has an icon of its own. */
@Component({
  selector: '[sharedButtonsTextLink]',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'kit-text-link',
    '[class]': 'look()',
    '[class.underline]': 'underline()',
    '[class.kit-text-link-blend]': 'blendWithExistingStyles()',
    '[class.kit-text-link-match-font]': 'matchFont()',
  },
  template: `
    @if (arrowLeft() && hasArrows()) {
      <ng-icon [svg]="left" />
    }
    <ng-content />
    @if (style() === 'logout') {
      <ng-icon [svg]="door" aria-hidden="false" aria-label="Log Out Icon" />
    } @else if (arrowRight() && hasArrows()) {
      <ng-icon [svg]="right" />
    }
  `,
})
export class ButtonsTextLink {
  readonly size = input<'' | 'small' | 'medium'>('');
  /** Must be set by a binding, `[style]="'danger'"`. Angular treats a plain `style` attribute as CSS. */
  readonly style = input<'primary' | 'secondary' | 'tertiary' | 'quaternary' | 'danger' | 'logout' | 'tertiary-mobile'>('primary');
  readonly arrowLeft = input(false, { transform: booleanAttribute });
  readonly arrowRight = input(false, { transform: booleanAttribute });
  readonly underline = input(false, { transform: booleanAttribute });
  /** For links inside running text: keeps the text's font and changes only the colour. */
  readonly blendWithExistingStyles = input(false, { transform: booleanAttribute });
  /** Takes font and colour from the surrounding text. */
  readonly matchFont = input(false, { transform: booleanAttribute });

  protected readonly look = computed(() => `kit-text-link-${this.style()} kit-text-link-${this.size() || 'standard'}`);
  protected readonly hasArrows = computed(() => this.style() === 'tertiary-mobile');

  protected readonly left = heroArrowLeftMicro;
  protected readonly right = heroArrowRightMicro;
  protected readonly door = heroArrowRightStartOnRectangleMicro;
}
