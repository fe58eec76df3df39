import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { NativePlugins } from '../../platform/device/native-plugins';
import { leaveByBackButton } from './leave-by-back-button';

it.each([
  ['goes back a page', true, 0],
  ['leaves the app when no page is behind', false, 1],
])('%s', async (_, hasPageBehind, times) => {
  const App = { minimizeApp: vi.fn(() => Promise.resolve()) };
  const pop = vi.fn(() => Promise.resolve(hasPageBehind));
  TestBed.configureTestingModule({
    providers: [
      { provide: NativePlugins, useValue: { app: () => Promise.resolve({ App }) } },
      { provide: NavController, useValue: { pop } },
    ],
  });
  TestBed.runInInjectionContext(leaveByBackButton);
  let handled: unknown;
  const register = (_: number, handle: (next: () => void) => unknown) => (handled = handle(() => undefined));
  TestBed.inject(Platform).backButton.next({ register });
  await handled;
  expect(pop).toHaveBeenCalledOnce();
  expect(App.minimizeApp).toHaveBeenCalledTimes(times);
});
