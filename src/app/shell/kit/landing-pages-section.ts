import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { LandingPageView } from '../../widgets/editorial/landing/landing-page-view';
import { Sample } from './sample';

/** Pages that editors build from blocks, and that appear inside other pages. */
@Component({
  selector: 'app-landing-pages-section',
  imports: [LandingPageView, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (slug of ['wifi-onboard-experience', 'connect-to-wifi']; track slug) {
      <app-sample [name]="slug"><shared-landing-page [slug]="slug" (linkClicked)="pressed.set($event)" /></app-sample>
    }
    <p>{{ pressed() }}</p>
  `,
})
export class LandingPagesSection {
  protected readonly pressed = signal('');
}
