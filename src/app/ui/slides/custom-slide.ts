import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';

/** A slide of a carousel. It keeps its width while its content is hidden. */
@Component({
  selector: 'shared-custom-slide',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block w-full shrink-0 snap-center snap-always break-inside-avoid' },
  template: `<div [hidden]="!isDisplayed()"><ng-content /></div>`,
})
export class CustomSlide {
  /** What screen readers call the slide when an arrow has led to it. */
  readonly label = input('');

  protected readonly isDisplayed = signal(true);

  setDisplay(isDisplayed: boolean) {
    this.isDisplayed.set(isDisplayed);
  }
}
