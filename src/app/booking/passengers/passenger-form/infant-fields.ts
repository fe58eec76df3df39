import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, startWith, switchMap } from 'rxjs';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { onceReleased } from '../../../ui/once-released';
import { IdentityFields } from '../../../widgets/identity-fields/identity-fields';
import type { Guest } from './guest';

/** The fields for a lap infant. */
@Component({
  selector: 'app-infant-fields',
  imports: [ButtonsTextLink, IdentityFields],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <section class="grid gap-3" [attr.aria-labelledby]="'infant-title-' + index()">
      <h3 class="text-base" [id]="'infant-title-' + index()">{{ title() }}</h3>
      <app-identity-fields autofill="off" [controls]="controls()" [ids]="ids()">
        @if (needsSeat()) {
          <button below-birth type="button" sharedButtonsTextLink size="medium" class="min-h-11" (click)="seatWanted.emit()">
            Modify Search
          </button>
        }
      </app-identity-fields>
    </section>
  `,
})
export class InfantFields {
  readonly guest = input.required<Guest>();

  /** Emits when the traveller wants to search again with a seat for this child. */
  readonly seatWanted = output();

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
  /** Whether the child turns two before the last flight. */
  protected readonly needsSeat = onceReleased(
    toSignal(
      toObservable(this.guest).pipe(
        map(({ group }) => group.controls.infantDob),
        switchMap((born) =>
          born.events.pipe(
            startWith(null),
            map(() => born.touched && born.hasError('infantAge')),
          ),
        ),
      ),
    ),
  );
  /** The infant's name on the booking. */
  protected readonly title = computed(() => {
    const name = this.guest().passenger.infant?.name;
    return name?.first ? `${name.first} ${name.last ?? ''}` : 'Infant Guest';
  });
}
