import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Help for guests who are deaf or hard of hearing. */
@Component({
  selector: 'shared-feature-special-assistance-hearing',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>Help can start at the terminal entrance or where you are dropped off. Ask a Tavro team member for it at the Tavro ticket counter.</p>
    <p>
      We go with you through the security checkpoint to the gate and to your seat. When you arrive, we go with you from your seat to a
      connecting flight, or through the airport to bag claim, the terminal entrance or the place where you are picked up.
    </p>
    <p><a appSupportArticle="Deaf-or-Hard-of-Hearing">Learn More</a></p>
  `,
})
export class HearingInformation {}
