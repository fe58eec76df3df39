/*
 * A button and a collapsing panel share one signal: a click flips it, and the chevron, the panel
 * and its fade follow. Projected content is created even while the panel is closed, so a parent
 * with slow content can read the public signal and hold that content back until the first opening.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { afterPaint } from '../../ui/after-paint';
import { Collapse } from '../../ui/collapse/collapse';
import { Chevron } from '../../ui/icons/chevron';

/** A bar that opens and closes the content inside it. */
@Component({
  selector: 'shared-journey-details-expanding-dropdown',
  imports: [Chevron, Collapse],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block border-line', '[class.border-t]': 'borderTop()', '[class.border-b]': 'borderBottom()' },
  template: `
    <button
      type="button"
      class="flex min-h-12 w-full items-center justify-between gap-3 py-2 text-left font-semibold text-ink-navy"
      [attr.aria-expanded]="expanded()"
      (click)="toggle()"
    >
      <span class="capitalize">{{ labelText() }}</span>
      <shared-chevron
        class="size-5 transition-transform duration-200"
        [class.rotate-180]="expanded()"
        direction="down"
        aria-hidden="true"
      />
    </button>
    <shared-collapse [expanded]="expanded()">
      <div class="pb-4 transition-opacity duration-300" [class.opacity-0]="!expanded()"><ng-content /></div>
    </shared-collapse>
  `,
  styles: `
    :host {
      --collapse-time: 0.3s;
    }
  `,
})
export class JourneyDetailsExpandingDropdown {
  /**
   * Capitalized by a style class only, so the text in the DOM keeps its own letters.
   */
  readonly labelText = input.required<string>();
  readonly borderTop = input(true, { transform: booleanAttribute });
  readonly borderBottom = input(true, { transform: booleanAttribute });

  protected readonly expanded = signal(false);
  /** For content that is slow to draw. Turns true once the panel has started to open, and stays true. */
  readonly wasOpened = signal(false);

  protected toggle() {
    this.expanded.update((isExpanded) => !isExpanded);
    // Waiting for a paint lets the panel start moving before slow content is built. Closing comes
    // through here too, but setting true again changes nothing.
    afterPaint(() => this.wasOpened.set(true));
  }
}
