import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The spinning arc on a loading button, in the colour of the text around it. */
@Component({
  selector: 'shared-button-spinner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'kit-button-spinner' },
  template: '',
})
export class ButtonSpinner {}
