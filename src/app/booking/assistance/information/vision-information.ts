import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Help for guests who are blind or have low vision. */
@Component({
  selector: 'shared-feature-special-assistance-vision',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>
      Help can start at the terminal entrance or where you are dropped off: ask a Tavro team member for it at the Tavro ticket counter. We
      go with you through the security checkpoint to your seat, and when you arrive to a connecting flight, bag claim, the terminal entrance
      or the place where you are picked up.
    </p>
    <p><a appSupportArticle="Blind-or-Visually-Impaired">Learn More</a></p>
  `,
})
export class VisionInformation {}
