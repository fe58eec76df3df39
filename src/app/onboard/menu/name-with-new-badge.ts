import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { NewBadge } from './new-badge';

/** A name followed by the badge, which always stays on the same line as the last word. */
@Component({
  selector: 'shared-name-with-new-badge',
  imports: [NewBadge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `{{ head() }} <span class="whitespace-nowrap">{{ tail() }}<shared-onboard-menu-new-badge /></span>`,
})
export class NameWithNewBadge {
  readonly name = input<string | null>();
  private readonly lastBlank = computed(() => (this.name() ?? '').lastIndexOf(' '));
  protected readonly head = computed(() => (this.name() ?? '').slice(0, Math.max(0, this.lastBlank())));
  protected readonly tail = computed(() => (this.name() ?? '').slice(this.lastBlank() + 1));
}
