import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { StoreService } from '../../core/state/store-service';
import { countryOptions } from '../travel-info/country-options';
import { GuestNationality } from '../travel-info/guest-nationality';
import { InternationalHubService } from '../travel-info/international-hub-service';
import { findGuest, nationalityOf } from '../travel-info/travel-info';
import { travelStep } from '../travel-info/travel-step';
import { TravelStepFrame } from '../travel-info/travel-step-frame';
import type { SavedNationality } from './nationality-residence-form';
import { NationalityResidenceForm } from './nationality-residence-form';
import { nationalityWrites } from './nationality-writes';

/** The nationality and residence step of a guest or a lap infant. */
@Component({
  selector: 'app-nationality-residence',
  imports: [NationalityResidenceForm, TravelStepFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-step-frame [page]="step" [name]="info()?.paxName">
      @if (info(); as info) {
        <shared-nationality-residence-form
          [nationalityResidenceInfo]="info"
          [countries]="countries()"
          [busy]="step.busy()"
          (save)="save($event)"
        />
      }
    </app-travel-step-frame>
  `,
})
export class NationalityResidencePage {
  private readonly hub = inject(InternationalHubService);
  private readonly nationalities = inject(GuestNationality);
  private readonly resources = toSignal(inject(StoreService).primaryResources$);

  protected readonly step = travelStep('NR');
  protected readonly countries = computed(() => countryOptions(this.resources()?.countries.values));
  protected readonly info = computed(() => {
    const [booking, query] = [this.step.booking(), this.step.query()];
    if (!booking) return undefined;
    const info = this.hub.getNationalityResidenceInfo(booking, query);
    const everybody = booking.passengers.flatMap(({ value }) => [value, ...(value.infant ? [value.infant] : [])]);
    const own = findGuest(booking, query).person;
    // A corrected nationality is only this guest's, even if the family has had the same one so far.
    const isFirst = everybody.every((person) => person === own || !nationalityOf(person).nationality);
    return { ...info, allGuests: everybody.length > 1 ? isFirst : null };
  });

  protected save({ info, allGuests, then }: SavedNationality) {
    const query = this.step.query();
    this.step.save(
      (booking) => nationalityWrites(booking, query, info, allGuests).map((details) => this.nationalities.save(booking, details)),
      then,
    );
  }
}
