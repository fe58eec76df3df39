import { NgComponentOutlet } from '@angular/common';
import type { Type } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { AccountSection } from './account-section';
import { BundlesSection } from './bundles-section';
import { ButtonsSection } from './buttons-section';
import { CalendarsSection } from './calendars-section';
import { CheckboxesSection } from './checkboxes-section';
import { DetailsSection } from './details-section';
import { DialogsSection } from './dialogs-section';
import { DisplaysSection } from './displays-section';
import { DrawersSection } from './drawers-section';
import { ExtrasSection } from './extras-section';
import { FareTableSection } from './fare-table-section';
import { FieldsSection } from './fields-section';
import { FlightDetailsSection } from './flight-details-section';
import { FrameSection } from './frame-section';
import { HotelsSection } from './hotels-section';
import { IconsSection } from './icons-section';
import { LandingPagesSection } from './landing-pages-section';
import { LoyaltySection } from './loyalty-section';
import { OlderInputsSection } from './older-inputs-section';
import { PaymentFormSection } from './payment-form-section';
import { PaymentSection } from './payment-section';
import { PhoneSection } from './phone-section';
import { ProtectionSection } from './protection-section';
import { RentalCarsSection } from './rental-cars-section';
import { ResultsSection } from './results-section';
import { SearchSection } from './search-section';
import { SeatMapSection } from './seat-map-section';
import { SelectsSection } from './selects-section';
import { TabsSection } from './tabs-section';
import { ToastsSection } from './toasts-section';
import { TripsSection } from './trips-section';
import { WaysToPaySection } from './ways-to-pay-section';

/** Each section is a component of its own beside this file. */
const sections: { name: string; content: Type<unknown>; isWide?: boolean }[] = [
  { name: 'Buttons', content: ButtonsSection },
  { name: 'Fields', content: FieldsSection },
  { name: 'Calendars', content: CalendarsSection },
  { name: 'Checkboxes', content: CheckboxesSection },
  { name: 'Selects', content: SelectsSection },
  { name: 'Dialogs', content: DialogsSection },
  { name: 'Displays', content: DisplaysSection },
  { name: 'Toasts', content: ToastsSection },
  { name: 'Tabs', content: TabsSection },
  { name: 'Details', content: DetailsSection },
  { name: 'Drawers', content: DrawersSection },
  { name: 'Extras', content: ExtrasSection },
  { name: 'Fare Table', content: FareTableSection },
  { name: 'Flight Details', content: FlightDetailsSection },
  { name: 'Bundles', content: BundlesSection, isWide: true },
  { name: 'Hotels', content: HotelsSection },
  { name: 'Icons', content: IconsSection },
  { name: 'Landing Pages', content: LandingPagesSection, isWide: true },
  { name: 'Loyalty', content: LoyaltySection },
  { name: 'Payment', content: PaymentSection },
  { name: 'Payment Form', content: PaymentFormSection },
  { name: 'Trips', content: TripsSection },
  { name: 'Ways to Pay', content: WaysToPaySection },
  { name: 'Phone Numbers', content: PhoneSection },
  { name: 'Rental Cars', content: RentalCarsSection, isWide: true },
  { name: 'Trip Protection', content: ProtectionSection },
  { name: 'Search', content: SearchSection },
  { name: 'Flights and Fares', content: ResultsSection },
  { name: 'Seat Map', content: SeatMapSection, isWide: true },
  { name: 'Older Inputs', content: OlderInputsSection },
  { name: 'Account', content: AccountSection },
  { name: 'Frame', content: FrameSection },
];

/** Every control and widget in all its states, so that a change can be seen at a glance. A section's name links to that section alone. */
@Component({
  selector: 'app-kit',
  imports: [IonContent, NgComponentOutlet, RouterLink, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-sky><booking-mobile-top-navbar headerTitle="Screen Kit" /></app-sky>
      <div class="pb-8">
        @for (section of shown(); track section.name) {
          <div class="page-column pb-4" [class.page-column-wide]="section.isWide">
            <section class="card">
              <h2 class="mb-3 text-lg">
                <a [routerLink]="[]" [queryParams]="{ section: section.name }">{{ section.name }}</a>
              </h2>
              <ng-container [ngComponentOutlet]="section.content" />
            </section>
          </div>
        }
      </div>
    </ion-content>
  `,
})
export class KitPage {
  readonly section = input('');

  protected readonly shown = computed(() => sections.filter(({ name }) => !this.section() || name === this.section()));
}
