import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, of, startWith, switchMap } from 'rxjs';
import { PassengerService } from '../../core/guests/passenger-service';
import { TravelDocumentType } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { CheckInDataAccessService } from '../flow/check-in-data-access-service';
import { countryOptions } from '../travel-info/country-options';
import { GuestNationality } from '../travel-info/guest-nationality';
import type { PassportInfo } from '../travel-info/international-hub-service';
import { InternationalHubService } from '../travel-info/international-hub-service';
import type { HubQueryParams } from '../travel-info/travel-info';
import { findGuest, findPassport, nationalityOf } from '../travel-info/travel-info';
import type { TravelStepPage } from '../travel-info/travel-step';
import { travelStep } from '../travel-info/travel-step';
import { TravelStepFrame } from '../travel-info/travel-step-frame';
import type { SavedPassport } from './passport-form';
import { PassportForm } from './passport-form';
import type { PassportCall } from './passport-writes';
import { changedFields, passportCalls, passportDocument, passportValues } from './passport-writes';

/** Whose passport to show, and from which booking. */
interface Question {
  booking: Booking | undefined;
  query: HubQueryParams;
  attempt: number;
}

/** The passport step of a guest or a lap infant. */
@Component({
  selector: 'app-passport',
  imports: [PassportForm, TravelStepFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-step-frame [page]="page" [name]="info()?.paxName">
      @if (info(); as info) {
        <shared-passport-form [passportInfo]="info" [countries]="countries()" [busy]="step.busy()" (save)="save($event)" />
      }
    </app-travel-step-frame>
  `,
})
export class PassportPage {
  private readonly hub = inject(InternationalHubService);
  private readonly passengers = inject(PassengerService);
  private readonly checkIn = inject(CheckInDataAccessService);
  private readonly nationalities = inject(GuestNationality);
  private readonly resources = toSignal(inject(StoreService).primaryResources$);

  protected readonly step = travelStep('P');
  protected readonly countries = computed(() => countryOptions(this.resources()?.countries.values));

  private readonly attempt = signal(0);
  /** Keeps the form as it is while a save opens the next page, which makes its own request. */
  private readonly question = linkedSignal<Question & { isBusy: boolean }, Question>({
    source: () => ({
      booking: this.step.booking(),
      query: this.step.query(),
      attempt: this.attempt(),
      isBusy: !!this.step.busy(),
    }),
    computation: ({ isBusy, ...asked }, before) => (isBusy && before ? before.value : asked),
    equal: (a, b) => a.booking === b.booking && a.query === b.query && a.attempt === b.attempt,
  });
  private readonly answer = toSignal(toObservable(this.question).pipe(switchMap((question) => this.ask(question))));
  protected readonly info = computed(() => {
    const answer = this.answer();
    return answer === 'failed' ? undefined : answer;
  });
  /** Shows no form until it is known whether the passport is verified, because that decides what a save withdraws. */
  protected readonly page: TravelStepPage = {
    ...this.step,
    load: {
      ...this.step.load,
      state: computed(() => (this.answer() === 'failed' ? 'failed' : this.step.load.state())),
      again: () => (this.step.booking() ? this.attempt.update((count) => count + 1) : this.step.load.again()),
    },
  };

  protected save({ values, isLocked, then }: SavedPassport) {
    const query = this.step.query();
    const isVerified = !!this.info()?.verified;
    const changed = (booking: Booking) =>
      changedFields(passportValues(findPassport(findGuest(booking, query).person?.travelDocuments)), values);
    const changesPassport = (booking: Booking) => changed(booking).length > 0;
    const changesNationality = (booking: Booking) => {
      const { nationality } = nationalityOf(findGuest(booking, query).person);
      // If the passport's nationality stays the same, the guest may have corrected their own in the nationality step.
      return nationality !== values.nationality && (!nationality || changed(booking).includes('nationality'));
    };
    this.step.save(
      (booking) => [
        ...(changesNationality(booking) ? [this.saveNationality(booking, query, values)] : []),
        ...passportCalls({ isChanged: changesPassport(booking), isVerified, isLocked }).map((call) => this.send(call, query, values)),
      ],
      then,
      { changesBooking: (booking) => changesPassport(booking) || changesNationality(booking) },
    );
  }

  /** The nationality step may have given everybody the first guest's nationality, but the passport is right. */
  private saveNationality(booking: Booking, query: HubQueryParams, { nationality }: SavedPassport['values']) {
    const { person, isInfant } = findGuest(booking, query);
    const { residentCountry } = nationalityOf(person);
    const info = { nationality, ...(residentCountry && { residentCountry }) };
    return this.nationalities.save(booking, { passengerKey: query.paxKey ?? '', isInfant, info });
  }

  private ask({ booking, query }: Question): Observable<PassportInfo | 'failed' | undefined> {
    if (!booking) return of(undefined);
    return this.hub.getPassportInfo(booking, query).pipe(
      catchError(() => of('failed' as const)),
      startWith(undefined),
    );
  }

  private send(
    call: PassportCall,
    { journeyKey = '', paxKey = '', infant }: HubQueryParams,
    values: SavedPassport['values'],
  ): Observable<unknown> {
    const isInfant = infant === 'true';
    switch (call) {
      case 'withdraw':
        return this.checkIn.invalidateDocument(paxKey, isInfant, TravelDocumentType.P);
      case 'verify':
        return this.checkIn.verifyDocument(journeyKey, paxKey, isInfant, TravelDocumentType.P);
      case 'write':
        return this.passengers.addPassengerDetails({ passengerKey: paxKey, isInfant, travelDocuments: [passportDocument(values)] });
    }
  }
}
