/*
 * Renders a button styled as a link behind an optional label, and reports its clicks through an
 * output.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';

/** A text link with a label in front of it. */
@Component({
  selector: 'shared-basic-link',
  imports: [ButtonsTextLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (label()) {
      {{ label() }}:&ngsp;
    }
    <button type="button" sharedButtonsTextLink blendWithExistingStyles underline (click)="clickAction.emit()">{{ linkText() }}</button>
  `,
})
export class BasicLink {
  /**
   * The default applies if the parent binds nothing; an empty text removes the label together with
   * its colon.
   */
  readonly label = input('Primary Booker');
  readonly linkText = input.required<string>();

  readonly clickAction = output();
}
