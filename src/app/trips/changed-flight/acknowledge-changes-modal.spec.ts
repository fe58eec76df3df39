/*
 * Checks that the dialog doesn't send a second acceptance while one is running, and that a failure
 * makes it usable again. The test holds the answer in a Subject, so it decides when each attempt
 * fails or succeeds.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { AcknowledgeChangesModalData } from './acknowledge-changes-modal';
import { AcknowledgeChangesModal } from './acknowledge-changes-modal';

it('accepts the changes once after a double tap, and again only after a failure', async () => {
  // Replaced at each call of the handler, so it stands for the latest attempt.
  let answer = new Subject<unknown>();
  const handleAcceptChanges = vi.fn(() => (answer = new Subject()));
  const close = vi.fn<(result: unknown) => void>();
  const data: Partial<AcknowledgeChangesModalData> = { autoCancelCar: false, hasAddOns: false, handleAcceptChanges };
  TestBed.configureTestingModule({
    providers: [
      { provide: DIALOG_DATA, useValue: data },
      { provide: DialogRef, useValue: { close, config: {} } },
    ],
  });
  const fixture = TestBed.createComponent(AcknowledgeChangesModal);
  await fixture.whenStable();
  // Both clicks come before the view can update, so it is the component's own check that has to
  // stop the second one.
  const tapTwice = () => {
    const yes = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[sharedButtonsPrimary]')!;
    yes.click();
    yes.click();
  };
  tapTwice();
  expect(handleAcceptChanges).toHaveBeenCalledTimes(1);
  answer.error(new Error('The airline refuses.'));
  await fixture.whenStable();
  tapTwice();
  expect(handleAcceptChanges).toHaveBeenCalledTimes(2);
  // One value is enough to close the dialog. The Subject never completes.
  answer.next(null);
  await vi.waitFor(() => expect(close.mock.lastCall?.[0]).toBe(true));
});
