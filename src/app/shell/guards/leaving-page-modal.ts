/*
 * Asks before a booking is lost and turns the answer into one boolean. `askBeforeLeaving` opens
 * the dialog with the caller's data, from which the title and text are chosen once. Discarding
 * runs the caller's `clearBooking`: its first value closes the dialog with true, while an error
 * keeps it open for another try. A dialog that closes without a value comes out as false, so
 * whoever waits for the answer stays on the page.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import type { Injector } from '@angular/core';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { finalize, map, take } from 'rxjs';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { DialogService } from '../../ui/modal/dialog-service';
import { Modal } from '../../ui/modal/modal';
import { ModalAction } from '../../ui/modal/modal-action';

export interface LeavingPageData {
  onPayment: boolean;
  /** The traveller has paid, but nobody knows the outcome yet. */
  isOutcomeOpen?: boolean;
  /** Emits once the booking is discarded. */
  clearBooking: () => Observable<unknown>;
}

function questionFor({ onPayment, isOutcomeOpen }: LeavingPageData) {
  // Checked first because the caller sets `isOutcomeOpen` only together with `onPayment`. With
  // both true, the next case would tell someone who has paid that the payment is missing.
  if (isOutcomeOpen) {
    return { title: "We're still checking your payment", text: 'You can leave this page. We keep checking, and tell you how it went.' };
  }
  if (onPayment) return { title: "You haven't completed your payment", text: 'Are you sure you want to leave this page?' };
  return {
    title: 'Leaving so soon?',
    text: 'Leaving this page now will discard all unsaved progress. Are you sure you want to exit?',
  };
}

/** Asks whether to discard the open booking, and closes with the answer. */
@Component({
  selector: 'shared-leaving-page-modal',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal [title]="question.title" alignment="start" [closeButton]="false">
      <p>{{ question.text }}</p>
      @if (failed()) {
        <p role="alert" class="mt-3 text-danger">That didn’t go through. Please try again.</p>
      }
      <button type="button" sharedModalAction sharedButtonsPrimary [disabled]="resetting()" (click)="dialog.close(false)">
        Stay and Continue
      </button>
      <button type="button" sharedModalAction sharedButtonsSecondary [sharedButtonsLoading]="resetting()" (click)="discard()">
        {{ data.isOutcomeOpen ? 'Leave This Page' : 'Exit and Discard' }}
      </button>
    </shared-modal>
  `,
})
export class LeavingPageModal {
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  protected readonly data = inject<LeavingPageData>(DIALOG_DATA);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly resetting = signal(false);
  protected readonly failed = signal(false);
  /**
   * Initialisers run from top to bottom, so this has to stay below `data`.
   */
  protected readonly question = questionFor(this.data);

  protected discard() {
    // A second press during a running request would discard twice.
    if (this.resetting()) return;
    this.resetting.set(true);
    this.failed.set(false);
    // `finalize` releases the buttons after success, failure or the end of the dialog. If
    // `clearBooking` completes without a value, neither callback runs: the dialog stays open,
    // without an alert.
    this.data
      .clearBooking()
      .pipe(
        take(1),
        finalize(() => this.resetting.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ next: () => this.dialog.close(true), error: () => this.failed.set(true) });
  }
}

/** Emits whether the traveller leaves. Closing the question means staying. */
export const askBeforeLeaving = (injector: Injector, title: string, data: LeavingPageData): Observable<boolean> =>
  injector.get(DialogService).open<boolean>(LeavingPageModal, { title, data }).closed.pipe(map(Boolean));
