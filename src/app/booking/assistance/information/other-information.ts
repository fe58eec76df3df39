import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Advice on allergies, medical devices and aids. */
@Component({
  selector: 'shared-feature-special-assistance-other',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>
      Allergies:<br />
      Our flights can't be made free of allergens, and peanuts are served on board. Please bring cleaning supplies, tell a flight attendant
      when you board, and keep your medication at hand in the cabin. Flight attendants are trained to help with an allergic reaction.
      <a appSupportArticle="Allergies">Learn more here</a>.
    </p>
    <p>
      Medical Devices:<br />
      Ventilators, respirators and CPAP machines may be used on board if they are labelled as meeting the FAA's safety requirements. They
      travel free of charge and don't count toward your bags. Please carry them on, then stow and use them in the cabin in line with the
      applicable TSA, FAA and <a appSupportArticle="Other-Medical-Disability">other regulations</a>.
    </p>
    <p>
      Mobility Devices:<br />
      Canes, walkers, crutches, scooters, wheelchairs and medication travel free of charge when packed apart from other bags. You may ask to
      board early to find space in the overhead bins. <a appSupportArticle="Assistive-Devices">Learn more here</a>.
    </p>
  `,
})
export class OtherInformation {}
