import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { map, startWith } from 'rxjs';
import { CERTIFICATE_CLAIM_ERROR, LoyaltyService } from '../../../core/account/loyalty-service';
import { ButtonsLoading } from '../../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { DialogService } from '../../../ui/modal/dialog-service';
import { savesOneByOne } from '../../../ui/saving';
import { TrackClick } from '../../../ui/track-click/track-click';
import { ProfileCard } from '../../../widgets/profile-card/profile-card';
import { CertificateSuccess } from './certificate-success';

/** Lets the member turn a certificate into points. */
@Component({
  selector: 'app-claim-certificate',
  imports: [ButtonsLoading, ButtonsPrimary, FieldLabel, FormField, ProfileCard, ReactiveFormsModule, TextInput, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-profile-card cardTitle="Certificate Claims" useFontPoppins>
      <p description>Enter a certificate code to claim your TavroPoints.</p>
      <form class="grid gap-3" aria-label="certificate" [formGroup]="certificateForm" (ngSubmit)="claimCertificate()">
        <shared-form-field>
          <label sharedLabel indicator="required">Certificate Number</label>
          <input
            sharedInput
            type="text"
            autocomplete="off"
            autocapitalize="characters"
            autocorrect="off"
            spellcheck="false"
            placeholder="Certificate Number"
            formControlName="certificateNumber"
          />
        </shared-form-field>
        <button
          type="submit"
          class="mt-2 w-full sm:w-auto sm:justify-self-start"
          sharedButtonsPrimary
          sharedTrackClick
          [sharedButtonsLoading]="saving.isSaving()"
          [disabled]="!isReady()"
        >
          Claim Certificate
        </button>
      </form>
    </shared-profile-card>
  `,
})
export class ClaimCertificate {
  private readonly loyalty = inject(LoyaltyService);
  private readonly dialogs = inject(DialogService);

  protected readonly certificateForm = inject(NonNullableFormBuilder).group({ certificateNumber: ['', Validators.required] });
  protected readonly isReady = toSignal(
    this.certificateForm.events.pipe(
      startWith(null),
      map(() => this.certificateForm.dirty && this.certificateForm.valid),
    ),
    { requireSync: true },
  );
  protected readonly saving = savesOneByOne();

  protected claimCertificate() {
    if (this.certificateForm.invalid) {
      this.certificateForm.markAllAsTouched();
      return;
    }
    this.saving.run(this.loyalty.claimCertificateWithFeedback(this.certificateForm.getRawValue().certificateNumber), {
      // Any answer means success, even one without the new balance.
      saved: 'Your TavroPoints have landed in your account now.',
      // An empty field that loses the focus to the dialog would be marked as missing.
      // eslint-disable-next-line rxjs-angular-x/prefer-takeuntil
      dialog: () => this.dialogs.open(CertificateSuccess).closed.subscribe(() => this.certificateForm.reset()),
      failed: CERTIFICATE_CLAIM_ERROR,
      timeout: null,
    });
  }
}
