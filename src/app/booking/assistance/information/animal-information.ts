import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Which animals can fly as service animals. */
@Component({
  selector: 'shared-feature-special-assistance-animal',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>
      A service animal is a dog that is individually trained to work for a person with a physical or mental disability. The animal and that
      person travel together. Emotional support animals travel under the rules for pets in the cabin. By choosing this option you commit to
      provide the required documents and to follow the FAA's requirements.
    </p>
    <p><a appSupportArticle="Trained-Service-Animals">Learn More</a></p>
  `,
})
export class AnimalInformation {}
