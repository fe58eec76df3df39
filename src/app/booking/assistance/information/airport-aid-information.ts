import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Help for guests with a cognitive disability. */
@Component({
  selector: 'shared-feature-special-assistance-airport-aid',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>
      Guests with cognitive or intellectual disabilities may request this service. It asks for help through the airport and during boarding,
      without a wheelchair. It is <strong>not</strong> for unaccompanied minors, and a Tavro team member is not available for continual
      supervision.
    </p>
    <p>Please ask a Tavro team member for this service at the Tavro ticket counter.</p>
    <p><a appSupportArticle="Airport-Assistance-Disability-(non-wheelchair)-Assistance">Learn More</a></p>
  `,
})
export class AirportAidInformation {}
