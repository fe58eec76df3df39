import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Which oxygen concentrators may be used on board. */
@Component({
  selector: 'shared-feature-special-assistance-oxygen',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>
      You may travel with an FAA-approved portable oxygen concentrator and use it during all aircraft operations if it carries the
      manufacturer's permanent label, in red lettering, with the statement: "The manufacturer of this POC has determined this device
      conforms to all applicable FAA acceptance criteria for POC carriage and use on board aircraft."
    </p>
    <p><a appSupportArticle="Portable-Oxygen-Concentrators">Learn More</a></p>
  `,
})
export class OxygenInformation {}
