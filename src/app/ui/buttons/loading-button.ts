import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ButtonSpinner } from './button-spinner';

/** The older loading button: while loading it is disabled and shows a spinning arc instead of its label. */
@Component({
  selector: 'booking-mobile-loading-button',
  imports: [ButtonSpinner, IonButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '[class.mx-4]': 'margin()' },
  template: `
    <ion-button
      [class]="[cssClass(), size()]"
      [class.small-text]="fontSize() === 'small'"
      [color]="cssClass() ? undefined : color()"
      [expand]="expand()"
      [fill]="fill()"
      [shape]="round() ? 'round' : undefined"
      [type]="type()"
      [disabled]="disabled() || loading()"
      (click)="clickEvent.emit()"
    >
      @if (loading()) {
        <shared-button-spinner [class]="spinnerColor() && 'ion-color-' + spinnerColor()" role="progressbar" aria-label="Loading" />
      } @else {
        <ng-content />
      }
    </ion-button>
  `,
  styleUrl: './loading-button.css',
})
export class LoadingButton {
  readonly color = input('primary-medium');
  readonly expand = input<'block' | 'full' | undefined>('block');
  readonly fontSize = input('default');
  readonly size = input('default');
  readonly type = input<'button' | 'submit' | 'reset'>('button');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly round = input(false, { transform: booleanAttribute });
  readonly spinnerColor = input('');
  /** "change-button" and "cancel-button" are outlined. Any other class has to be defined by the page. */
  readonly cssClass = input('');
  readonly fill = input<'clear' | 'outline' | 'solid' | 'default'>('solid');
  readonly margin = input(false, { transform: booleanAttribute });

  readonly clickEvent = output();
}
