import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { Profile } from '../../core/model/account';
import { InformationCircleIcon } from '../../ui/icons/information-circle-icon';
import { TrashIcon } from '../../ui/icons/trash-icon';
import { UiPencil } from '../../ui/icons/ui-pencil';
import type { ConfirmationData } from '../../ui/modal/confirmation-modal';
import { ConfirmationModal } from '../../ui/modal/confirmation-modal';
import { DialogService } from '../../ui/modal/dialog-service';
import { escapeHtml } from '../../ui/modal/escape-html';

/** One companion in the list, with the buttons to change or delete the entry. */
@Component({
  selector: 'shared-companion-card',
  imports: [InformationCircleIcon, TrashIcon, UiPencil],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex min-h-14 items-center gap-1' },
  template: `
    <span class="min-w-0 flex-1 wrap-break-word">{{ fullName() }}</span>
    <button
      type="button"
      class="grid size-[44px] flex-none place-items-center rounded-full text-primary"
      [attr.aria-label]="(companion().loyaltyNumber ? 'Info ' : 'Edit ') + fullName()"
      (click)="handleEditCompanion.emit(companion())"
    >
      @if (companion().loyaltyNumber) {
        <shared-information-circle-icon />
      } @else {
        <shared-ui-pencil class="size-5" />
      }
    </button>
    <button
      type="button"
      class="-me-[10px] grid size-[44px] flex-none place-items-center rounded-full text-primary disabled:opacity-50"
      [disabled]="isRemoving()"
      [attr.aria-label]="'Delete ' + fullName()"
      (click)="confirmDelete()"
    >
      <shared-trash-icon class="size-5" />
    </button>
  `,
})
export class CompanionCard {
  private readonly dialogs = inject(DialogService);

  readonly companion = input.required<Profile>();
  /** True while a companion is being deleted. */
  readonly isRemoving = input(false);

  readonly handleEditCompanion = output<Profile>();
  /** Emits the companion's id. */
  readonly handleDeleteCompanion = output<string>();

  protected readonly fullName = computed(() => `${this.companion().firstName ?? ''} ${this.companion().lastName ?? ''}`);

  protected confirmDelete() {
    const { id } = this.companion();
    const data: ConfirmationData = {
      title: 'Confirm Delete Companion',
      text: `Are you sure you want to delete ${escapeHtml(this.fullName())} from your saved companions? They will not be removed from any existing reservations, but you won’t be able to add them to any future reservations.`,
      confirmText: 'Yes, Delete Companion',
      dangerCta: true,
      onConfirm: () => {
        dialog.close();
        this.handleDeleteCompanion.emit(id);
      },
      onCancel: () => dialog.close(),
    };
    const dialog = this.dialogs.open(ConfirmationModal, { title: 'deleteCompanionModal', data });
  }
}
