/*
 * Shows the cards for refundable booking, priority boarding and pets with sample guests and
 * flights, plus the terms. Changes reported by the first two cards are written to signals and fed
 * back as inputs. The pet cards each get their own form group, while sharing guests and flights. A
 * click on the terms of the first pet card opens them in a modal.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { PetcCard } from '../../booking/extras/pets/petc-card';
import { TqbyCard } from '../../booking/extras/priority/tqby-card';
import { OfopCard } from '../../booking/extras/refundable/ofop-card';
import { ExtrasTerms } from '../../booking/extras/terms/extras-terms';
import { ExtrasTermsModal } from '../../booking/extras/terms/extras-terms-modal';
import type { Booking } from '../../core/model/booking/booking';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { ModalService } from '../../ui/modal/modal-service';
import { Sample } from './sample';

/**
 * Uses one number for both counts and names no holders, so committed places make no difference in
 * these samples.
 */
const places = (count: number) => ({ withoutCommitted: count, withCommitted: count, holders: [] });

/** Extras offered with the flight. */
@Component({
  selector: 'app-extras-section',
  imports: [ButtonsSecondary, ExtrasTerms, OfopCard, PetcCard, Sample, TqbyCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Refundable booking">
      <shared-ofop-card [ofopPrice]="196" [journeyCount]="2" [isOfopSelected]="isRefundable()" (ofopChanged)="isRefundable.set($event)" />
    </app-sample>
    <app-sample name="Priority boarding">
      <shared-tqby-card
        [booking]="booking"
        [passengers]="guests"
        [price]="60"
        [isTqbyinBooking]="hasPriority()"
        (tqbyChanged)="hasPriority.set($event.add.length > 0)"
      />
    </app-sample>
    <app-sample name="Pets: two flights, one of them almost full">
      <shared-petc-card
        [parentForm]="forms[0]!"
        [price]="80"
        [passengers]="guests"
        [initialPetc]="[{ paxKey: 'maya', journeyPetcFlags: { out: true } }]"
        [journeyInfos]="flights"
        [availableCount]="{ out: roomy, back: full }"
        [velmarOrExitRowFlags]="{ leo: { out: true } }"
        (termsAndConditionsClicked)="openTerms()"
      />
      <button type="button" sharedButtonsSecondary size="lg" class="mt-3" (click)="forms[0]!.markAllAsTouched()">Try to save</button>
    </app-sample>
    <app-sample name="Pets: one flight, and where none may come along">
      <div class="space-y-4">
        <shared-petc-card
          [parentForm]="forms[1]!"
          [price]="80"
          [passengers]="guests"
          [journeyInfos]="flights.slice(0, 1)"
          [availableCount]="{ out: roomy }"
        />
        <shared-petc-card
          restricted
          [parentForm]="forms[2]!"
          [price]="80"
          [passengers]="guests"
          [journeyInfos]="flights"
          [availableCount]="{}"
        />
      </div>
    </app-sample>
    <app-sample name="Terms">
      <shared-extras-terms [ssrCodes]="assistance" />
    </app-sample>
  `,
})
export class ExtrasSection {
  private readonly modals = inject(ModalService);

  protected readonly isRefundable = signal(false);
  /**
   * Starts as selected. The template then sets it by whether the event's add list has entries, so
   * an empty list turns it off.
   */
  protected readonly hasPriority = signal(true);
  /**
   * One empty group per pet card; the numbers are ignored and just their count matters. Keeping
   * the groups apart means that "Try to save", which touches all controls of the first, leaves the
   * other two cards as they are.
   */
  protected readonly forms = [1, 2, 3].map(() => new FormGroup({}));
  /**
   * The template refers to these keys: 'maya' starts with a pet on the outbound flight, and 'leo'
   * carries the flag for that flight. Renaming a key here means renaming it there.
   */
  protected readonly guests = [
    { passengerKey: 'maya', name: { first: 'Maya', last: 'Kim' } },
    { passengerKey: 'leo', name: { first: 'Leo', last: 'Kim' } },
    { passengerKey: 'noa', name: { first: 'Noa', last: 'Kim' } },
  ];
  /**
   * The keys 'out' and 'back' also index the available counts in the template. The second pet card
   * takes slice(0, 1), which leaves the outbound flight.
   */
  protected readonly flights = [
    { journeyKey: 'out', destination: 'San Diego' },
    { journeyKey: 'back', destination: 'Boston' },
  ];
  /**
   * Four places are enough for all three guests.
   */
  protected readonly roomy = places(4);
  /**
   * One place for three guests, so they cannot all bring a pet on the return flight.
   */
  protected readonly full = places(1);
  /**
   * The double cast is needed because the object has just two lists of mostly empty entries; any
   * other Booking field reads as undefined at run time. Its two journeys and three passengers
   * match the flights and guests above.
   */
  protected readonly booking = {
    journeys: [{ segments: [] }, { segments: [] }],
    passengers: [{}, {}, {}],
  } as unknown as Booking;
  protected readonly assistance = [SsrCode.PortableOxygenConcentrator];

  /**
   * Creates the modal with its inputs in componentProps, then presents it once creation has
   * resolved.
   */
  protected async openTerms() {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: ExtrasTermsModal,
      componentProps: { ssrCodes: [SsrCode.PetInCabin], title: 'Pet In Cabin Terms & Conditions' },
      modalName: 'petTermsAndConditionsModal',
    });
    await modal.present();
  }
}
