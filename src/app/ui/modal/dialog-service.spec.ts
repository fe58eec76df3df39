// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { Dialog, DialogRef } from '@angular/cdk/dialog';
import { ApplicationRef, ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { tap } from '../../../testing/double-tap';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ButtonsLoading } from '../buttons/buttons-loading';
import { AlertButtonRole } from './alert-button';
import { AlertService } from './alert-service';
import { DialogService } from './dialog-service';
import { Modal } from './modal';
import { ModalAction } from './modal-action';
import { ModalService } from './modal-service';
import { provideOverlays } from './provide-overlays';

/**
 * The dialog content for most tests. It can lock itself through `isSaving`, and its button closes
 * it with the result 'added', which tells that button apart from Escape and the Close button,
 * which give undefined.
 */
@Component({
  selector: 'shared-add-bags-modal',
  imports: [Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Bags cost more at the airport" [disableClose]="isSaving()">
      <button sharedModalAction (click)="dialog.close('added')">Add Bags</button>
    </shared-modal>
  `,
})
class AddBagsModal {
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
  readonly isSaving = signal(false);
}

/**
 * Views and clicks go into one list, so a test can also check their order.
 */
const reported: string[] = [];
const analytics: AnalyticsService = {
  sendModalViewEvent: (name) => reported.push(`view ${name}`),
  // The detail comes first in the entry: the label 'noBags:X' with the detail 'click' becomes
  // 'click noBags:X'.
  sendClickEvent: (label, detail) => reported.push(`${detail} ${label}`),
};
let dialogs: DialogService;

beforeEach(() => {
  // `analytics` writes to this very array, so it is emptied in place and not replaced.
  reported.length = 0;
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      provideOverlays(),
      { provide: AnalyticsService, useValue: analytics },
    ],
  });
  dialogs = TestBed.inject(DialogService);
});

const drawn = () => TestBed.inject(ApplicationRef).whenStable();

/**
 * `results` tells the state of the dialog: [] means still open, [undefined] closed without a
 * result, and ['added'] closed by the action button. A second entry would mean that it reported
 * twice. `find` searches only this dialog's pane, so two open dialogs don't get mixed up.
 */
async function openAddBags(settings?: Parameters<typeof dialogs.open>[1]) {
  const dialog = dialogs.open<string>(AddBagsModal, settings as object);
  const results: unknown[] = [];
  dialog.closed.subscribe((result) => results.push(result));
  await drawn();
  const pane = dialog.overlayRef.overlayElement;
  const find = (selector: string) => pane.querySelector<HTMLElement>(selector)!;
  return { dialog, results, find };
}

async function openAlert(callback?: () => void) {
  const buttons = [{ text: 'OK', role: AlertButtonRole.Confirm, callback }];
  const alert = await TestBed.inject(AlertService).create({ header: 'Sold out', buttons });
  await alert.present();
  return alert;
}

/**
 * The key goes to the focused element and bubbles up from there, as a real one does. A test
 * therefore also depends on where the focus is. `keyCode` is needed because the CDK compares that
 * and not `key`.
 */
const pressEscape = () =>
  document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true, cancelable: true }));

// The opener must have the focus before the dialog opens, because that is the moment that decides
// where the focus returns to.
it('works with the keyboard alone: takes the focus, closes on Escape and returns the focus', async () => {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.focus();
  const { results, find } = await openAddBags();
  expect(find('cdk-dialog-container').contains(document.activeElement)).toBe(true);
  expect(find(`#${find('[role=dialog]').getAttribute('aria-labelledby')}`).textContent).toBe('Bags cost more at the airport');

  pressEscape();
  expect(results).toEqual([undefined]);
  expect(document.activeElement).toBe(opener);
  opener.remove();
});

it('returns the focus to a button pressed with the mouse, also in Safari, which only focuses buttons with a tab index', async () => {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  // This line plays the part of Safari: the button gets the focus only if the mousedown has given
  // it a tab index. Without one, the focus would have nowhere to return to and the last check
  // would fail.
  if (opener.hasAttribute('tabindex')) opener.focus();
  const { dialog } = await openAddBags();
  dialog.close();
  expect(document.activeElement).toBe(opener);
  opener.remove();
});

// The dialogs open directly after one another, and only the lower one was opened from the button.
// Closing them from the top must lead the focus back one level at a time: first into the lower
// dialog, then to the opener.
it('moves the focus to the lower of two dialogs when the upper one closes', async () => {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.focus();
  const lower = dialogs.open(AddBagsModal);
  const upper = dialogs.open(AddBagsModal);
  await drawn();
  upper.close();
  await vi.waitFor(() => expect(lower.overlayRef.overlayElement.contains(document.activeElement)).toBe(true));
  lower.close();
  expect(document.activeElement).toBe(opener);
  opener.remove();
});

it.each([
  ['the element that opened the dialog is gone', true],
  ['the dialog has opened by itself', false],
])("focuses the page's heading if %s", async (_, isPressed) => {
  // Both cases create the opener, but only the first focuses it. In the second, nothing on the
  // page had the focus when the dialog opened.
  const opener = document.body.appendChild(document.createElement('button'));
  const heading = document.body.appendChild(document.createElement('h1'));
  if (isPressed) opener.focus();
  const { dialog } = await openAddBags();
  dialog.close();
  // The opener is removed after the dialog was told to close, so the focus may already have
  // returned to it and is then lost. A heading can't take the focus without a tab index, so the
  // code under test has to make that possible too.
  opener.remove();
  await vi.waitFor(() => expect(document.activeElement).toBe(heading));
  heading.remove();
});

// One Escape may close only one layer. The first goes to the alert and leaves `results` empty; the
// second closes the dialog.
it('leaves Escape to an alert that opened above it', async () => {
  const { dialog, results } = await openAddBags();
  const alert = await openAlert();
  pressEscape();
  // The alert closes asynchronously. A second Escape before its end could still be meant for the
  // alert.
  await alert.onDidDismiss();
  expect(results).toEqual([]);
  pressEscape();
  expect(results).toEqual([undefined]);
  expect(dialog.componentInstance).toBeNull();
});

// The locked dialog has to swallow the key, not just ignore it, or the modal below would close.
// Once the dialog is gone, the same key does close the modal, which shows that only the dialog
// held it back.
it('on Escape, neither a locked dialog nor the modal below it closes', async () => {
  const modal = await TestBed.inject(ModalService).createModalOffline({ component: AddBagsBelow });
  await modal.present();
  const { dialog, results } = await openAddBags({ disableClose: true });
  pressEscape();
  await drawn();
  expect(results).toEqual([]);
  expect(modal.isConnected).toBe(true);
  dialog.close();
  pressEscape();
  await vi.waitFor(() => expect(modal.isConnected).toBe(false));
});

/** A press that many milliseconds from now. */
const pressAfter = (delay: number) =>
  Object.defineProperty(new Event('pointerdown', { bubbles: true }), 'timeStamp', { value: performance.now() + delay });

@Component({ selector: 'app-below', changeDetection: ChangeDetectionStrategy.OnPush, template: `<h2>Flight Details</h2>` })
class AddBagsBelow {}

// Here the lock comes from the content's `disableClose` binding and not from the settings, so it
// can change while the dialog is open. It holds back Escape and removes the Close button, but not
// `dialog.close`.
it('stays open while its content locks it, but code can still close it', async () => {
  const { dialog, results, find } = await openAddBags();
  (dialog.componentInstance as AddBagsModal).isSaving.set(true);
  await drawn();
  expect(find('[aria-label=Close]')).toBeNull();
  pressEscape();
  expect(results).toEqual([]);
  dialog.close('added');
  expect(results).toEqual(['added']);
});

/**
 * The loading button sits in a component of its own, so the dialog's template holds no binding
 * that passes its state to `shared-modal`.
 */
@Component({
  selector: 'app-contact-form',
  imports: [ButtonsLoading],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<button [sharedButtonsLoading]="isSending()">Send</button>`,
})
class ContactForm {
  readonly isSending = input(false);
}

@Component({
  selector: 'shared-contact-modal',
  imports: [ContactForm, Modal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Contact Us">
      @if (step() !== 'intro') {
        <app-contact-form [isSending]="step() === 'sending'" />
      }
    </shared-modal>
  `,
})
class ContactModal {
  readonly step = signal<'intro' | 'form' | 'sending'>('intro');
}

// The steps run in this order on purpose: 'sending' locks the dialog, and 'intro' then removes the
// button while it is still loading. The button never reports that it has finished, so its removal
// must release the lock, or the dialog could not be closed any more.
it('stays open while a button in a child component is loading, until the button is gone', async () => {
  const dialog = dialogs.open<unknown, unknown, ContactModal>(ContactModal);
  const isClosable = async (step: 'intro' | 'form' | 'sending') => {
    dialog.componentInstance!.step.set(step);
    await drawn();
    return !!dialog.overlayRef.overlayElement.querySelector('[aria-label=Close]');
  };
  expect([await isClosable('form'), await isClosable('sending'), await isClosable('intro')]).toEqual([true, false, true]);
  dialog.close();
});

// Only one of the four cases closes: a press that both begins and ends outside the card of an
// unlocked dialog. A drag across the edge, such as when selecting text, must not close it in
// either direction.
it.each([
  { pressed: 'outside', released: 'outside', locked: false, closes: true },
  { pressed: 'outside', released: 'inside', locked: false, closes: false },
  { pressed: 'inside', released: 'outside', locked: false, closes: false },
  { pressed: 'outside', released: 'outside', locked: true, closes: false },
])(
  'a press that begins $pressed and ends $released the card closes it: $closes (locked: $locked)',
  async ({ pressed, released, locked, closes }) => {
    const { results, find } = await openAddBags({ disableClose: locked });
    expect(!!find('[aria-label=Close]')).toBe(!locked);
    const place = (where: string) => find(where === 'inside' ? 'h3' : 'shared-base-modal');
    // The press is dated 300 ms ahead, so that it doesn't pass for the second tap of the one that
    // opened the dialog.
    place(pressed).dispatchEvent(pressAfter(300));
    place(released).dispatchEvent(new Event('pointerup', { bubbles: true }));
    // When a press begins and ends on different elements, browsers send the click to their common
    // ancestor, which is this element. The click is therefore the same in all four cases, and only
    // the two pointer events tell them apart.
    find('shared-base-modal').click();
    expect(results).toEqual(closes ? [undefined] : []);
  },
);

it('ignores the second tap of a double tap, which falls beside the card', async () => {
  const { results, find } = await openAddBags();
  const outside = find('shared-base-modal');
  // On a slow machine, the dialog has been open for a while by now.
  outside.dispatchEvent(pressAfter(-10_000));
  // Both ends of the press lie outside the card, which would otherwise close the dialog. Only the
  // early time of the press keeps it open.
  outside.dispatchEvent(new Event('pointerup', { bubbles: true }));
  outside.click();
  expect(results).toEqual([]);
});

// A press is ignored only if it follows another tap both quickly and at the same place. Changing
// the place or the time is enough to make it count, and a key brings no pointer events at all.
it.each([
  { why: 'the second tap of a double tap', press: (button: HTMLElement) => tap(button), counts: false },
  { why: 'a quick tap somewhere else', press: (button: HTMLElement) => tap(button, { x: 200 }), counts: true },
  { why: 'a later tap at the same place', press: (button: HTMLElement) => tap(button, { isQuick: false }), counts: true },
  { why: 'a key', press: (button: HTMLElement) => button.click(), counts: true },
])('$why presses the button of a dialog or an alert that has just opened: $counts', async ({ press, counts }) => {
  // This is the first tap of the pair, the one that would have opened the dialog, so it has to
  // come before opening.
  tap(document.body);
  const { results, find } = await openAddBags();
  press(find('[sharedModalAction]'));
  expect(results).toEqual(counts ? ['added'] : []);

  const confirm = vi.fn();
  const alert = await openAlert(confirm);
  // The alert needs a first tap of its own, because the press on the dialog came in between.
  tap(document.body);
  press(alert.querySelector('button')!);
  expect(confirm).toHaveBeenCalledTimes(counts ? 1 : 0);
});

// The first close decides the result. While the animation runs, neither the second `close` nor
// `closeAll` may replace 'added', report it early or report it twice.
it('returns its result once, after the closing animation', async () => {
  let end = () => {};
  // Each call of `animate` overwrites `end`, so `end()` finishes the animation that started last.
  // The mock sits on the prototype because the dialog's elements don't exist yet.
  const animate = vi.fn(() => ({ finished: new Promise<void>((resolve) => (end = resolve)) }));
  Object.assign(Element.prototype, { animate });
  const { dialog, results, find } = await openAddBags();
  find('[sharedModalAction]').click();
  dialog.close('changed my mind');
  dialogs.closeAll();
  await drawn();
  expect(results).toEqual([]);
  end();
  await vi.waitFor(() => expect(results).toEqual(['added']));
  Reflect.deleteProperty(Element.prototype, 'animate');
});

// With no dialog open, subscribing is answered at once, which is the first call. Two dialogs then
// close together and add one call, not two. The plain dialog bypasses `DialogService`, yet it has
// to be included.
it("closes all dialogs at once, including those opened by the CDK's own service, and reports when none is open", async () => {
  const told = vi.fn();
  dialogs.afterAllClosed.subscribe(told);
  expect(told).toHaveBeenCalledTimes(1);
  const plain = TestBed.inject(Dialog).open(AddBagsModal);
  const { results } = await openAddBags();
  dialogs.closeAll();
  expect(results).toEqual([undefined]);
  expect(plain.componentInstance).toBeNull();
  expect(told).toHaveBeenCalledTimes(2);
});

// Signing out overrides `disableClose`, which otherwise stops Escape and presses outside.
it('closes even a locked dialog when the member signs out in another tab', async () => {
  const { results } = await openAddBags({ disableClose: true });
  TestBed.inject(StoreService).onLogOutSubject.next();
  expect(results).toEqual([undefined]);
});

// The modal goes first while the dialog stays. Ionic uncovers the router outlet when its own last
// overlay closes, so `aria-hidden` has to outlast that and disappear only with the dialog.
it('hides the pages from screen readers until both the modal and the dialog are closed', async () => {
  const pages = document.body.appendChild(document.createElement('ion-router-outlet'));
  const modals = TestBed.inject(ModalService);
  await (await modals.createModalOffline({ component: AddBagsBelow })).present();
  await openAddBags();
  await modals.dismissAll();
  await vi.waitFor(() => expect(pages.getAttribute('aria-hidden')).toBe('true'));
  dialogs.closeAll();
  await vi.waitFor(() => expect(pages.hasAttribute('aria-hidden')).toBe(false));
  pages.remove();
});

// An empty title falls back to a name for the dialog itself, here 'addBagsModal'. Both dialogs
// show the same component, so their headings need different ids, or `aria-labelledby` could point
// to the wrong one.
it('reports views and presses under the name of each dialog', async () => {
  const first = await openAddBags({ title: 'noBags' });
  const second = await openAddBags({ title: '' });
  expect(second.find('h3').id).not.toBe(first.find('h3').id);
  second.find('[aria-label=Close]').click();
  first.find('[sharedModalAction]').click();
  expect(reported).toEqual(['view noBags', 'view addBagsModal', 'click addBagsModal:X', 'click noBags:Add Bags']);
  // `title` serves only for reporting and must not reach the CDK's configuration.
  expect(first.dialog.config).not.toHaveProperty('title');
});
