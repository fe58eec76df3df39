import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';

/** Explains why the message settings are disabled: the current ones could not be read. */
@Component({
  selector: 'app-opt-ins-failure',
  imports: [ButtonsTextLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p class="text-sm text-muted" role="alert">
      We couldn't load your message settings.
      <button type="button" sharedButtonsTextLink blendWithExistingStyles underline (click)="again.emit()">Try Again</button>
    </p>
  `,
})
export class OptInsFailure {
  readonly again = output();
}
