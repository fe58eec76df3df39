import { computed, Directive, inject, input, linkedSignal } from '@angular/core';
import { getPageGuests } from '../../booking/bags/page-guests';
import { ModalController } from '../../ui/modal/modal-controller';
import { PaymentService } from '../purchase/payment-service';

/** The result of an itemized list that the traveller closes to change what it shows. */
export const EDIT = 'quickEdit';

/** The base of the lists of bags and seats. They show one journey at a time, and lead back to where it can be changed. */
@Directive()
export abstract class JourneyInView {
  private readonly payment = inject(PaymentService);
  private readonly modals = inject(ModalController);

  /** Set if only this journey is being changed: the list then hides the others, and can't be edited. */
  readonly adjustingJourneyKey = input<string>();

  protected readonly booking = this.payment.booking;
  protected readonly stationInformation = this.payment.stationInformation;
  protected readonly journeys = computed(() => {
    const [all, only] = [this.booking()?.journeys ?? [], this.adjustingJourneyKey()];
    return only ? all.filter(({ journeyKey }) => journeyKey === only) : all;
  });
  protected readonly index = linkedSignal({ source: this.adjustingJourneyKey, computation: () => 0 });
  protected readonly journey = computed(() => this.journeys()[this.index()]);
  protected readonly isReturn = computed(() => !!this.journey() && this.journey() !== this.booking()?.journeys[0]);
  protected readonly passengers = computed(() => getPageGuests(this.booking() ?? { journeys: [], passengers: [] }, null));

  protected edit() {
    void this.modals.dismiss(EDIT);
  }
}
