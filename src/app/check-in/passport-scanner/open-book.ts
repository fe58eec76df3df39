import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroBookOpen } from '@ng-icons/heroicons/outline';

/** An icon of an open book, which is how to hold a passport in front of the camera. */
@Component({
  selector: 'app-open-book',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-8 shrink-0 text-primary', 'aria-hidden': 'true' },
  template: `<ng-icon size="100%" [svg]="drawing" />`,
})
export class OpenBook {
  protected readonly drawing = heroBookOpen;
}
