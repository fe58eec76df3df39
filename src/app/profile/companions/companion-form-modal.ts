import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import type { Signal } from '@angular/core';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { Profile } from '../../core/model/account';
import { Modal } from '../../ui/modal/modal';
import type { CompanionEntry } from './companions-form';
import { CompanionsForm } from './companions-form';

export interface CompanionFormData {
  savedContacts: readonly Profile[];
  /** The companion to change; undefined for a new one. */
  companionToEdit?: Profile;
  isSubmitting: Signal<boolean>;
  submit: (entry: CompanionEntry) => void;
}

/** The dialog around a companion's form. The code that opens it also closes it, once the companion is saved. */
@Component({
  selector: 'companion-form-modal',
  imports: [CompanionsForm, Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal alignment="start" mobileFullScreen="full" [title]="data.companionToEdit ? 'Edit Companion' : 'Add Companion'">
      <shared-companions-form
        [isCreating]="!data.companionToEdit"
        [profileToEdit]="data.companionToEdit"
        [existingSavedCompanions]="data.savedContacts"
        [savingCompanion]="data.isSubmitting()"
        (profileInfo)="data.submit($event)"
        (closeModal)="dialog.close()"
      />
    </shared-modal>
  `,
})
export class CompanionFormModal {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly data = inject<CompanionFormData>(DIALOG_DATA);
}
