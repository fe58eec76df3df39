/*
 * Goes back in a real router while something covers the page, and checks whether the route stays
 * or changes. The three tests run once for each entry of `covers`, which opens its cover over
 * `MapPage` and hands back the function that closes it. `open` prepares the router, shows the map
 * and then opens the cover, so each test starts with a covered page. The animations of the dialog
 * and the modal never end, which keeps both fading out for as long as a test runs.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationCancel, provideRouter, Router, withRouterConfig } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { filter, firstValueFrom, fromEvent } from 'rxjs';
import { Select } from '../select/select';
import { SelectOption } from '../select/select-option';
import { DialogService } from './dialog-service';
import { Modal } from './modal';
import { ModalService } from './modal-service';
import { provideOverlays } from './provide-overlays';

@Component({ selector: 'app-home', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class HomePage {}

@Component({ selector: 'app-question', imports: [Modal], changeDetection: ChangeDetectionStrategy.OnPush, template: '<shared-modal />' })
class Question {}

@Component({
  selector: 'app-map',
  imports: [Select, SelectOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<shared-select aria-label="Units"><shared-option value="metric">Metric</shared-option></shared-select>`,
})
class MapPage {
  readonly dialogs = inject(DialogService);
  readonly modals = inject(ModalService);
}

const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
/**
 * This promise never settles. An animation that waits for it is still running when the last test
 * goes back.
 */
const endless = () => new Promise<never>(() => undefined);

/** Each opens something over the page, and returns a function that closes it. Then it fades out. */
const covers: Record<string, (page: MapPage) => Promise<() => void>> = {
  list: async () => {
    find('[role=combobox]').click();
    await vi.waitFor(() => expect(find('[role=option]')).toBeTruthy());
    return () => find('[role=option]').click();
  },
  dialog: async ({ dialogs }) => {
    const dialog = dialogs.open(Question);
    await vi.waitFor(() => expect(find('shared-base-modal .frame')).toBeTruthy());
    // The stub is set only after the frame has appeared, so it affects the animations started from
    // then on, such as the one for closing.
    for (const part of ['shared-base-modal', 'shared-base-modal .frame']) find(part).animate = () => ({ finished: endless() }) as never;
    return () => dialog.close();
  },
  modal: async ({ modals }) => {
    // `play` returns the endless promise, so `dismiss()` doesn't finish either. That is why the
    // closing function below doesn't wait for it.
    const leaveAnimation = () => ({ duration: vi.fn(), beforeAddWrite: vi.fn(), destroy: vi.fn(), play: endless }) as never;
    const modal = await modals.createModalOffline({ component: HomePage, leaveAnimation });
    await modal.present();
    return () => void modal.dismiss();
  },
};

describe.each(Object.keys(covers))('the browser’s Back button on a page with an open %s', (name) => {
  // With '/home' first, the map has a page behind it in the history. With '/map' first, the second
  // navigation goes to the same URL and adds none.
  async function open(first = '/home') {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        provideOverlays(),
        provideRouter(
          [
            { path: 'home', component: HomePage },
            { path: 'map', component: MapPage },
          ],
          withRouterConfig({ canceledNavigationResolution: 'computed' }),
        ),
      ],
    });
    const harness = await RouterTestingHarness.create(first);
    // The harness navigates without the router's initial navigation, which would normally start
    // this listener. Without it, `back()` would change the location but start no navigation.
    TestBed.inject(Router).setUpLocationChangeListener();
    const page = await harness.navigateByUrl('/map', MapPage);
    document.body.append(harness.fixture.nativeElement as HTMLElement);
    const close = await covers[name]!(page);
    return { close, router: TestBed.inject(Router), goBack: () => TestBed.inject(Location).back() };
  }

  it('stays on the page', async () => {
    const { router, goBack } = await open();
    // Router events aren't replayed, so the test must listen before it goes back.
    const cancelled = firstValueFrom(router.events.pipe(filter((event) => event instanceof NavigationCancel)));
    goBack();
    await cancelled;
    expect(router.url).toBe('/map');
  });

  it('closes it on the first page of a visit, too, where Back would otherwise leave the site', async () => {
    const { router, goBack } = await open('/map');
    // Here the sign to wait for is the event that `closeBeforeGoingBack` dispatches when Back
    // meets a covered page. The URL alone would prove nothing, because it is '/map' before and
    // after.
    const closed = firstValueFrom(fromEvent(document, 'backbutton'));
    goBack();
    await closed;
    expect(router.url).toBe('/map');
  });

  it('leaves the page once that was closed, even while it fades out', async () => {
    const { close, router, goBack } = await open();
    // There is no wait between closing and going back. The cover is still in its endless fade, so
    // it must stop counting as a cover as soon as it begins to close.
    close();
    goBack();
    await vi.waitFor(() => expect(router.url).toBe('/home'));
  });
});
