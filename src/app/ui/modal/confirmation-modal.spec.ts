/*
 * Opens confirmation and alert dialogs through `DialogService` and presses their real buttons.
 * `shown` waits until a dialog is drawn and returns its text, its action buttons and its element.
 * The tests then check how often the callbacks run, when the dialog may be closed, and how text
 * with HTML in it is displayed. Tests that leave dialogs open end with `closeAll`, so that none is
 * left for the next one.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { AlertModalData } from './alert-modal';
import { AlertModal } from './alert-modal';
import type { ConfirmationData } from './confirmation-modal';
import { ConfirmationModal } from './confirmation-modal';
import { DialogService } from './dialog-service';
import { escapeHtml } from './escape-html';

/**
 * The text is a copy from the moment of drawing, while the buttons and the element are live. The
 * buttons come in template order: in a confirmation, index 0 confirms and index 1 cancels.
 */
const shown = async (dialog: { overlayRef: { overlayElement: HTMLElement } }) => {
  await TestBed.inject(ApplicationRef).whenStable();
  const { overlayElement } = dialog.overlayRef;
  const buttons = [...overlayElement.querySelectorAll<HTMLButtonElement>('[sharedModalAction]')];
  return { text: overlayElement.textContent, buttons, overlayElement };
};

// Confirm is clicked twice and cancel once. `onConfirm` returns no promise, so the first click
// locks it for good and the second does nothing. The dialog still counts as open afterwards,
// because neither mock closes it.
it('runs the action of the pressed button, and leaves it to the action to close the dialog', async () => {
  const onConfirm = vi.fn();
  const onCancel = vi.fn();
  const data: ConfirmationData = { title: 'Remove Maya?', text: '', confirmText: 'Remove', dangerCta: true, onConfirm, onCancel };
  const dialogs = TestBed.inject(DialogService);
  const { text, buttons, overlayElement } = await shown(dialogs.open(ConfirmationModal, { data }));
  expect(text).toContain('Remove Maya?');
  const described = overlayElement.querySelector('[role=dialog]')!.getAttribute('aria-describedby');
  // The empty `text` in the data falls back to the default sentence, because the component uses
  // `||` and not `??`.
  expect(document.getElementById(described!)!.textContent).toBe('Are you sure you want to do this?');
  expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(['Remove', 'No, Go Back']);
  buttons[0]!.click();
  buttons.forEach((button) => button.click());
  expect(onConfirm).toHaveBeenCalledTimes(1);
  expect(onCancel).toHaveBeenCalledTimes(1);
  expect(dialogs.openDialogs).toHaveLength(1);
  dialogs.closeAll();
});

// The first three clicks come before the button can be redrawn, so only the `isConfirmed` flag
// stops the second and third. The next three meet a button that is already loading. All six make
// one call.
it('runs the confirmed action once, and again only after its promise has ended', async () => {
  let fail = () => {};
  const onConfirm = vi.fn(() => new Promise<void>((resolve) => (fail = resolve)));
  const dialogs = TestBed.inject(DialogService);
  const { buttons } = await shown(dialogs.open(ConfirmationModal, { data: { onConfirm, onCancel: vi.fn() } }));
  const press = () => [1, 2, 3].forEach(() => buttons[0]!.click());
  press();
  await TestBed.inject(ApplicationRef).whenStable();
  press();
  expect(onConfirm).toHaveBeenCalledTimes(1);
  fail();
  // `fail` resolves the promise, and `finally` would unlock the button after a rejection too. The
  // attribute disappears only with the next drawing, so the test waits for it. Of the three clicks
  // that follow, one counts, which makes two calls.
  await vi.waitFor(() => expect(buttons[0]!.hasAttribute('aria-disabled')).toBe(false));
  press();
  expect(onConfirm).toHaveBeenCalledTimes(2);
  dialogs.closeAll();
});

it('can’t be closed while its action is running', async () => {
  let end = () => {};
  const data = { onConfirm: () => new Promise<void>((resolve) => (end = resolve)), onCancel: vi.fn() };
  const dialogs = TestBed.inject(DialogService);
  const { buttons, overlayElement } = await shown(dialogs.open(ConfirmationModal, { data }));
  // The Close button stands for the lock. It comes and goes with a redraw, so each check has to
  // wait for that first.
  const isClosable = async () => {
    await TestBed.inject(ApplicationRef).whenStable();
    return !!overlayElement.querySelector('[aria-label=Close]');
  };
  expect(await isClosable()).toBe(true);
  buttons[0]!.click();
  expect(await isClosable()).toBe(false);
  // The CDK listens for keys on the body and compares `keyCode`, so `key` alone would not count as
  // Escape, and the test would pass without testing the lock.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true }));
  expect(dialogs.openDialogs).toHaveLength(1);
  end();
  await vi.waitFor(async () => expect(await isClosable()).toBe(true));
  dialogs.closeAll();
});

// Two dialogs are open, and the press happens in the upper one. The count falls from 2 to 0, so
// the lower one is closed as well.
it("an alert's button without a callback closes all dialogs", async () => {
  const dialogs = TestBed.inject(DialogService);
  dialogs.open(AlertModal);
  const data: AlertModalData = { closeButton: false, buttons: [{ text: 'Choose Seats', primary: true }, { text: 'Not Now' }] };
  const { buttons, overlayElement } = await shown(dialogs.open(AlertModal, { data }));
  expect(overlayElement.querySelector('[aria-label=Close]')).toBeNull();
  buttons[1]!.click();
  expect(dialogs.openDialogs).toHaveLength(0);
});

// The first dialog mixes real markup with an escaped name, and the name must appear letter for
// letter. The second gets the name unescaped, and no element may end up with its `onerror`
// attribute.
it("shows escaped text from outside as text, and never runs HTML that wasn't escaped", async () => {
  const name = '<img src=x onerror=alert(1)>';
  const dialogs = TestBed.inject(DialogService);
  const escaped = await shown(dialogs.open(AlertModal, { data: { text: `<b>${escapeHtml(name)}</b> is no companion.` } }));
  expect(escaped.text).toContain(`${name} is no companion.`);
  const careless = await shown(dialogs.open(AlertModal, { data: { text: name } }));
  expect(careless.overlayElement.querySelector('[onerror]')).toBeNull();
  dialogs.closeAll();
});
