/*
 * Shows the parts around the fare bundles with fixed sample data, so none of them needs a booking.
 * The banners, notes and promotions are rendered in place, while the buttons open overlays in two
 * ways. Offers go through the modal service with component properties, and the points questions go
 * through the dialog service with a data object. Every callback handed over here merely closes
 * what is open.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { of } from 'rxjs';
import { CompareBundlesModal } from '../../booking/results/bundle-selection/comparison/compare-bundles-modal';
import { FlightChangeDisclaimer } from '../../booking/results/bundle-selection/flight-change-disclaimer';
import { FlightDetailsBanner } from '../../booking/results/bundle-selection/flight-details-banner';
import { InfantFeesTooltip } from '../../booking/results/bundle-selection/infant-fees-tooltip';
import { ContinueToLoginQpModal } from '../../booking/results/bundle-selection/points/continue-to-login-qp-modal';
import { InsufficientQpModal } from '../../booking/results/bundle-selection/points/insufficient-qp-modal';
import { BundleUpgradeReminder } from '../../booking/results/bundle-selection/promotion/bundle-upgrade-reminder';
import { CobrandSecondaryPromo } from '../../booking/results/bundle-selection/promotion/cobrand-secondary-promo';
import { MobileNoFlexUpgradeModal } from '../../booking/results/bundle-selection/upgrade-offer/mobile-no-flex-upgrade-modal';
import { MobileQiraUpgradeModal } from '../../booking/results/bundle-selection/upgrade-offer/mobile-qira-upgrade-modal';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { DialogService } from '../../ui/modal/dialog-service';
import type { ModalSettings } from '../../ui/modal/modal-service';
import { ModalService } from '../../ui/modal/modal-service';
import { Sample } from './sample';

const station = (iataStationCode: string, locationName: string) => ({ iataStationCode, locationName });
/**
 * The flight number sits in an identifier within an identifier: flight('214') gives { identifier:
 * { carrierCode: 'Q3', identifier: '214' } }.
 */
const flight = (identifier: string) => ({ identifier: { carrierCode: 'Q3', identifier } });

/** The displays around the fare bundles. */
@Component({
  selector: 'app-bundles-section',
  imports: [
    BundleUpgradeReminder,
    ButtonsSecondary,
    CobrandSecondaryPromo,
    FlightChangeDisclaimer,
    FlightDetailsBanner,
    InfantFeesTooltip,
    Sample,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Flight">
      <booking-mobile-flight-details-banner
        class="w-full rounded-xl bg-navy p-4 text-white"
        duration="8h 10m"
        [origin]="boston"
        [destination]="sanDiego"
        [segments]="flights"
      />
      <booking-mobile-flight-details-banner
        class="w-full rounded-xl bg-navy p-4 text-white"
        times="Thu, Jan 14 · 9:35 am - 5:45 pm"
        stops="1 Stop"
        duration="8h 10m"
        [origin]="boston"
        [destination]="sanDiego"
        [segments]="flights"
      />
      <booking-mobile-flight-details-banner
        class="w-full"
        displayType="seats"
        duration="8h 10m"
        [origin]="boston"
        [destination]="sanDiego"
      />
    </app-sample>
    <app-sample name="Notes">
      <shared-flight-change-disclaimer isMobile />
      <shared-infant-fees-tooltip [infantTaxesAmount]="45.2" />
    </app-sample>
    <app-sample name="Promotions">
      <shared-bundle-upgrade-reminder class="mb-3 w-full" guestName="Maya" [upgradeCount]="2" />
      <shared-cobrand-secondary-promo class="w-full" />
    </app-sample>
    <app-sample name="Offers and questions">
      <div class="flex flex-wrap gap-3">
        <button type="button" sharedButtonsSecondary (click)="open({ component: comparison })">Compare Bundles</button>
        <button type="button" sharedButtonsSecondary (click)="open({ component: noFlexUpgrade, componentProps: noFlexOffer })">
          No Flex to Qira
        </button>
        <button type="button" sharedButtonsSecondary (click)="open({ component: qiraUpgrade, componentProps: offer })">
          Qira to Qirer
        </button>
        <button type="button" sharedButtonsSecondary (click)="askToLogIn()">Log in for points</button>
        <button type="button" sharedButtonsSecondary (click)="tellOfTooFewPoints()">Too few points</button>
      </div>
    </app-sample>
  `,
})
export class BundlesSection {
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogService);

  protected readonly boston = station('BOS', 'Boston');
  protected readonly sanDiego = station('SAN', 'San Diego');
  /**
   * Two segments go with the "1 Stop" of the second banner. Change them together, because that
   * text is written by hand in the template.
   */
  protected readonly flights = [flight('214'), flight('1802')];
  /**
   * A template can reach only members of its component, so the imported modal classes are kept in
   * fields for the buttons to pass on.
   */
  protected readonly comparison = CompareBundlesModal;
  protected readonly noFlexUpgrade = MobileNoFlexUpgradeModal;
  protected readonly qiraUpgrade = MobileQiraUpgradeModal;
  /**
   * Must stay above the offers, because fields are initialised in order and the offers copy this
   * reference. As an arrow function it keeps its "this" when a modal calls it.
   */
  private readonly close = () => void this.modals.dismissAll();
  protected readonly offer = { upgradePrice: 35, acceptClicked: this.close, upgradeClicked: this.close };
  /**
   * Takes over the price of 35 and both callbacks from the offer, so it has to follow it. The
   * carry-on price is an observable, unlike the upgrade price, and emits 35 once before it
   * completes.
   */
  protected readonly noFlexOffer = { ...this.offer, carryOnPrice: of(35) };

  protected async open(settings: ModalSettings) {
    // The modal is created asynchronously and has to exist before it can be presented.
    const modal = await this.modals.createModalWithAnalyticsEvent(settings);
    await modal.present();
  }

  protected askToLogIn() {
    this.ask(ContinueToLoginQpModal, 'Continue Using TavroPoints', 'Please log in to book fares using TavroPoints.');
  }

  protected tellOfTooFewPoints() {
    // The balance is part of the text, markup included, and isn't read from an account.
    this.ask(InsufficientQpModal, 'TavroPoints Balance', "Your balance of <b>640 TavroPoints</b> isn't enough.");
  }

  private ask(dialog: typeof ContinueToLoginQpModal | typeof InsufficientQpModal, title: string, subTitle: string) {
    const close = () => this.dialogs.closeAll();
    // The cast only satisfies the type checker, which gets one dialog type instead of a union. At
    // runtime the class that was passed in is opened. Both dialogs receive the same three
    // callbacks, so whichever answer is chosen, all open dialogs close and nobody is logged in.
    this.dialogs.open(dialog as typeof InsufficientQpModal, {
      data: { title, subTitle, onLogIn: close, onSwitchToDollars: close, onCancel: close },
    });
  }
}
