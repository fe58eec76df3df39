import { ChangeDetectionStrategy, Component, effect, inject, input, untracked } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { OwnProfileService } from '../../core/account/own-profile-service';
import { storedTravelerNumber, travelerNumber } from '../../core/account/profile-entries';
import type { Profile } from '../../core/model/account';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import type { Saving } from '../../ui/saving';
import { TrackClick } from '../../ui/track-click/track-click';
import { TravelerNumberField } from '../../widgets/identity-fields/traveler-number-field';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { isReadyToSave, stillHolds } from '../form-state';

/** The Known Traveler Number, which identifies the traveller at airport security. */
@Component({
  selector: 'app-traveler-number-card',
  imports: [ButtonsLoading, ButtonsPrimary, ProfileCard, ReactiveFormsModule, TrackClick, TravelerNumberField],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-profile-card cardTitle="Travel Identification" useFontPoppins>
      <p description>Add your Known Traveler Number (KTN) here.</p>
      <form class="grid gap-3" aria-label="travel identification" [formGroup]="form" (ngSubmit)="save()">
        <app-traveler-number-field [control]="form.controls.knownTravelerNumber" />
        <button
          type="submit"
          class="mt-2 w-full sm:w-auto sm:justify-self-start"
          sharedButtonsPrimary
          sharedTrackClick
          [sharedButtonsLoading]="saving().isSaving() && isReady()"
          [disabled]="!isReady()"
        >
          Save Travel Identification
        </button>
      </form>
    </shared-profile-card>
  `,
})
export class TravelerNumberCard {
  private readonly ownProfile = inject(OwnProfileService);

  readonly profile = input.required<Profile>();
  readonly saving = input.required<Saving>();

  protected readonly form = inject(NonNullableFormBuilder).group({ knownTravelerNumber: '' });
  protected readonly isReady = isReadyToSave(this.form);

  constructor() {
    effect(() => {
      const profile = this.profile();
      untracked(() => this.form.dirty || this.fill(profile));
    });
  }

  protected save() {
    if (!this.isReady()) return;
    const sent = this.form.getRawValue();
    const change$ = this.ownProfile.change((stored) => ({ travelDocuments: [travelerNumber(stored, sent.knownTravelerNumber)] }));
    this.saving().run(change$, {
      saved: 'Known traveler number saved!',
      done: (profile) => stillHolds(this.form, sent) && this.fill(profile),
    });
  }

  private fill(profile: Profile) {
    this.form.reset({ knownTravelerNumber: storedTravelerNumber(profile)?.number ?? '' });
  }
}
