import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The arc that turns over a loading button, in the colour of the text around it. */
@Component({
  selector: 'shared-button-spinner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'kit-button-spinner' },
  template: '',
})
export class ButtonSpinner {}
