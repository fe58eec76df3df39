import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SupportArticle } from './support-article';

/** Help for guests who need assistance getting around. */
@Component({
  selector: 'shared-feature-special-assistance-mobility',
  imports: [SupportArticle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-3' },
  template: `
    <p>We support you through the airport and onto the aircraft, and when you arrive from the gate to baggage claim.</p>
    <p>
      <a appSupportArticle="Mobility-Assistance-Wheelchair">Wheelchair Assistance- Mobile but need support to/from the gate:</a>
      Wheelchairs are available at all Tavro airports.
    </p>
    <p>
      <a appSupportArticle="Mobility-Assistance-Totally-Immobile">Wheelchair Assistance- Totally Immobile:</a>
      We help you through the airport in your own wheelchair, and with boarding, with or without an aisle chair.
    </p>
    <p>
      <a appSupportArticle="Mobility-Assistance-Stow-on-Board">Manual wheelchair stowage:</a>
      You may hand over a manual wheelchair at the gate to travel in the hold, or stow it in the cabin. One manual wheelchair can be stowed
      on board, first come, first served, as space allows.
    </p>
    <p>
      <a appSupportArticle="Mobility-Assistance-Wheelchair">Battery-powered wheelchair or scooters:</a>
      Most personal wheelchairs and scooters can travel in the hold if they fit through the cargo doors. Learn more about
      <a appSupportArticle="Mobility-Assistance-Wet-Cell-Battery-Wheelchair">Wet Cell Battery</a> and
      <a appSupportArticle="Mobility-Assistance-Dry-Cell-Battery-Wheelchair">Dry Cell Battery</a> storage on board.
    </p>
  `,
})
export class MobilityInformation {}
