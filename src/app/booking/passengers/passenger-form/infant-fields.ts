import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IdentityFields } from '../../../widgets/identity-fields/identity-fields';
import type { Guest } from './guest';

/** The fields for a lap infant. */
@Component({
  selector: 'app-infant-fields',
  imports: [IdentityFields],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <section class="grid gap-3" [attr.aria-labelledby]="'infant-title-' + index()">
      <h3 class="text-base" [id]="'infant-title-' + index()">{{ title() }}</h3>
      <app-identity-fields autofill="off" [controls]="controls()" [ids]="ids()" />
    </section>
  `,
})
export class InfantFields {
  readonly guest = input.required<Guest>();

  protected readonly index = computed(() => this.guest().passengerIndex);
  protected readonly controls = computed(() => {
    const { infantFirstName, infantMiddleName, infantLastName, infantGender, infantDob } = this.guest().group.controls;
    return {
      firstName: infantFirstName,
      middleName: infantMiddleName,
      lastName: infantLastName,
      gender: infantGender,
      dateOfBirth: infantDob,
    };
  });
  protected readonly ids = computed(() => ({
    firstName: `infant-first-name-${this.index()}`,
    middleName: `infant-middle-name-${this.index()}`,
    lastName: `infant-last-name-${this.index()}`,
    dateOfBirth: `infant-dob-${this.index()}`,
  }));
  /** The infant's name on the booking. */
  protected readonly title = computed(() => {
    const name = this.guest().passenger.infant?.name;
    return name?.first ? `${name.first} ${name.last ?? ''}` : 'Infant Guest';
  });
}
