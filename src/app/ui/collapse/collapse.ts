import { booleanAttribute, ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';

/** Shows and hides its content by animating the height, which doesn't have to be measured. */
@Component({
  selector: 'shared-collapse',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.expanded]': 'expanded()',
    '[class.overflowing]': 'overflowVisible()',
    '(transitionend)': 'endMove($event)',
  },
  template: `<div><ng-content /></div>`,
  styles: `
    :host {
      display: grid;
      grid-template-rows: 0fr;
      transition: grid-template-rows var(--collapse-time, 0.15s) cubic-bezier(0.4, 0, 0.2, 1);

      > div {
        min-height: 0;
        visibility: hidden;
        transition: visibility var(--collapse-time, 0.15s) cubic-bezier(0.4, 0, 0.2, 1);
      }
    }

    :host:not(.overflowing),
    :host:not(.overflowing) > div {
      /* Not hidden, or a focus that comes while the panel opens would scroll its content, which then moves away from the finger. */
      overflow: clip;
    }

    :host.expanded {
      grid-template-rows: 1fr;

      /* Not visible, or the keyboard would reach an open panel inside a closed one. */
      > div {
        visibility: inherit;
      }
    }
  `,
})
export class Collapse {
  readonly expanded = input(false, { transform: booleanAttribute });

  /** Content that starts open may overflow at once; otherwise only after the opening animation. */
  protected readonly overflowVisible = linkedSignal<boolean, boolean>({
    source: this.expanded,
    computation: (isExpanded, previous) => isExpanded && !previous,
  });

  protected endMove({ target, currentTarget, propertyName }: TransitionEvent) {
    if (target === currentTarget && propertyName === 'grid-template-rows' && this.expanded()) this.overflowVisible.set(true);
  }
}
