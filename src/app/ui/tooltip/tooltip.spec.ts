/*
 * Opens a dialog with one tooltip of each kind and drives them by DOM events, so that the
 * triggers' listeners and timers are tested together with the dialog's handling of Escape and
 * Back. The setup function returns helpers that look elements up afresh at each call. Tests about
 * fading switch to fake timers after that setup and step through the fade, which takes the default
 * 300 ms on the first trigger and 20 ms on the second.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { pressBack } from '../../../testing/press-back';
import { DialogService } from '../modal/dialog-service';
import { Modal } from '../modal/modal';
import { provideOverlays } from '../modal/provide-overlays';
import { Tooltip } from './tooltip';
import { TooltipV2 } from './tooltip-v2';

@Component({
  selector: 'app-taxes',
  imports: [Modal, Tooltip, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal>
      <span id="first" [sharedTooltip]="list" [sharedTooltipContext]="{ $implicit: 'Airport fee' }" (tooltipShown)="shown(1)">i</span>
      <span id="second" sharedTooltipV2="Paid today" [enabled]="isEnabled" [fadeTime]="20">i</span>
      <ng-template #list let-fee
        ><b>{{ fee }}</b></ng-template
      >
    </shared-modal>
  `,
})
class Taxes {
  readonly shown = vi.fn<(times: number) => void>();
  /**
   * Passed as a function, so the trigger calls it at each check and a new return value counts
   * without change detection.
   */
  readonly isEnabled = vi.fn(() => true);
}

async function openTaxes() {
  TestBed.configureTestingModule({ providers: [provideOverlays()] });
  const dialogs = TestBed.inject(DialogService);
  const ref = dialogs.open(Taxes);
  ref.componentRef?.changeDetectorRef.detectChanges();
  // The find helper asserts that its element exists, so the triggers have to be rendered before
  // the helpers are handed out.
  await vi.waitFor(() => expect(document.querySelector('#first')).not.toBeNull());
  const pane = ref.overlayRef.overlayElement;
  const find = (id: string) => pane.querySelector<HTMLElement>(`#${id}`)!;
  const bubbles = () => [...document.querySelectorAll<HTMLElement>('shared-tooltip-overlay')];
  // Without a relatedTarget the event carries null, which lies in no bubble, so a mouseleave
  // starts the fade.
  const point = (element: Element, type: 'mouseenter' | 'mouseleave', relatedTarget?: Element) =>
    element.dispatchEvent(new MouseEvent(type, { relatedTarget }));
  return { dialogs, page: ref.componentInstance!, pane, find, bubbles, point };
}

it('shows a template to keyboard and screen reader, and Escape closes it but not the dialog around it', async () => {
  const { dialogs, pane, find, bubbles } = await openTaxes();
  find('first').focus();
  expect(bubbles().map(({ textContent, parentElement }) => [textContent, parentElement])).toEqual([['Airport fee', pane]]);
  const described = find('first').getAttribute('aria-describedby')!;
  expect(pane.querySelector(`#${described}`)?.getAttribute('role')).toBe('tooltip');

  // Has to be cancelable, or the preventDefault in closeByKey would leave no mark on the event.
  find('first').dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true, cancelable: true }));
  expect(bubbles()).toHaveLength(0);
  expect(find('first').hasAttribute('aria-describedby')).toBe(false);
  expect(dialogs.openDialogs).toHaveLength(1);
});

it('closes when the phone’s Back button is pressed, opens again at a tap, and only the next press closes the dialog around it', async () => {
  const { dialogs, find, bubbles } = await openTaxes();
  find('first').focus();
  pressBack();
  expect(bubbles()).toHaveLength(0);
  // A phone reports neither a new focus nor a new `mouseenter`.
  find('first').click();
  expect(bubbles()).toHaveLength(1);
  pressBack();
  expect(dialogs.openDialogs).toHaveLength(1);
  pressBack();
  await vi.waitFor(() => expect(dialogs.openDialogs).toHaveLength(0));
});

it('opens at its trigger, not first in the corner of the screen', async () => {
  const { find, bubbles, point } = await openTaxes();
  // The bubble measures 0 by 0 here, so centring gives 300 + 20 / 2 = 310, and the top is 220 + 5
  // = 225.
  find('first').getBoundingClientRect = () => new DOMRect(300, 200, 20, 20);
  point(find('first'), 'mouseenter');
  const { left, top } = bubbles()[0]!.style;
  expect([left, top]).toEqual(['310px', '225px']);
});

it('stays while the pointer moves into the bubble, and comes back if the pointer returns while it fades', async () => {
  const { page, find, bubbles, point } = await openTaxes();
  vi.useFakeTimers();
  point(find('first'), 'mouseenter');
  const [bubble] = bubbles();
  // The box lies inside the bubble's layer, so hide starts no timer.
  point(find('first'), 'mouseleave', bubble!.firstElementChild!);
  vi.advanceTimersByTime(1000);
  expect(bubbles()).toEqual([bubble]);

  point(bubble!, 'mouseleave');
  // Stops one millisecond before the removal. The return clears the timer and keeps the same
  // bubble, so tooltipShown does not fire again.
  vi.advanceTimersByTime(299);
  point(find('first'), 'mouseenter');
  vi.advanceTimersByTime(1000);
  expect(bubbles()).toEqual([bubble]);
  expect(page.shown).toHaveBeenCalledTimes(1);

  point(find('first'), 'mouseleave');
  vi.advanceTimersByTime(300);
  expect(bubbles()).toHaveLength(0);
});

it.each(['first', 'second'])('stays after a tap until the finger touches another place on the page (%s)', async (id) => {
  const { find, bubbles, point } = await openTaxes();
  vi.useFakeTimers();
  const touch = (element: Element) => element.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  // Sets isTouched, which makes the trigger ignore the mouseleave below although the pointer seems
  // to go to the body.
  find(id).dispatchEvent(new PointerEvent('pointerenter', { pointerType: 'touch' }));
  touch(find(id));
  point(find(id), 'mouseenter');
  point(find(id), 'mouseleave', document.body);
  touch(bubbles()[0]!.firstElementChild!);
  vi.advanceTimersByTime(1000);
  expect(bubbles()).toHaveLength(1);
  // A press outside both trigger and bubble starts the fade, and 300 ms is enough for either
  // trigger.
  touch(document.body);
  vi.advanceTimersByTime(300);
  expect(bubbles()).toHaveLength(0);
});

it('opens no second tooltip while it is switched off, and leaves an open one', async () => {
  const { page, find, bubbles, point } = await openTaxes();
  vi.useFakeTimers();
  const setEnabled = (isEnabled: boolean) => page.isEnabled.mockReturnValue(isEnabled);
  point(find('second'), 'mouseenter');
  expect(bubbles().map(({ textContent }) => textContent)).toEqual(['Paid today']);
  // TooltipV2 drops a mouseleave while it is disabled, so no timer starts and the bubble outlasts
  // the 1000 ms.
  setEnabled(false);
  point(find('second'), 'mouseleave');
  vi.advanceTimersByTime(1000);
  expect(bubbles()).toHaveLength(1);
  setEnabled(true);
  point(find('second'), 'mouseleave');
  // Runs the fade to its end, so that the mouseenter below would have to open a new bubble.
  vi.advanceTimersByTime(20);
  setEnabled(false);
  point(find('second'), 'mouseenter');
  expect(bubbles()).toHaveLength(0);
});
