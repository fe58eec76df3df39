import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroArrowLeftMicro, heroArrowRightMicro, heroArrowRightStartOnRectangleMicro } from '@ng-icons/heroicons/micro';

/** The older text link. Arrows belong to its style "tertiary-mobile", and "logout" brings an icon of its own. */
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
  /** Always as a binding, `[style]="'danger'"`: a plain `style` attribute is css and never arrives here. */
  readonly style = input<'primary' | 'secondary' | 'tertiary' | 'quaternary' | 'danger' | 'logout' | 'tertiary-mobile'>('primary');
  readonly arrowLeft = input(false, { transform: booleanAttribute });
  readonly arrowRight = input(false, { transform: booleanAttribute });
  readonly underline = input(false, { transform: booleanAttribute });
  /** Stands in running text as a part of it; only the colour is its own. */
  readonly blendWithExistingStyles = input(false, { transform: booleanAttribute });
  /** Takes font and colour from what is around it. */
  readonly matchFont = input(false, { transform: booleanAttribute });

  protected readonly look = computed(() => `kit-text-link-${this.style()} kit-text-link-${this.size() || 'standard'}`);
  protected readonly hasArrows = computed(() => this.style() === 'tertiary-mobile');

  protected readonly left = heroArrowLeftMicro;
  protected readonly right = heroArrowRightMicro;
  protected readonly door = heroArrowRightStartOnRectangleMicro;
}
