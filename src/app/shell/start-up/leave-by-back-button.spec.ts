import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { NativePlugins } from '../../platform/device/native-plugins';
import { CORRECTION } from '../../ui/header/page-history';
import { leaveByBackButton } from './leave-by-back-button';

it.each([
  ['goes back a page', true, {}, 'pop'],
  ['leaves the app when no page is behind', false, {}, 'pop, minimizeApp'],
  ['returns to the summary from which a page was opened to correct something', true, CORRECTION, 'back'],
])('%s', async (_, hasPageBehind, state, expected) => {
  const done: string[] = [];
  const App = { minimizeApp: () => Promise.resolve(done.push('minimizeApp')) };
  const navigation = { pop: () => Promise.resolve(!!done.push('pop') && hasPageBehind), back: () => void done.push('back') };
  TestBed.configureTestingModule({
    providers: [
      { provide: NativePlugins, useValue: { app: () => Promise.resolve({ App }) } },
      { provide: NavController, useValue: navigation },
    ],
  });
  vi.spyOn(TestBed.inject(Location), 'getState').mockReturnValue(state);
  TestBed.runInInjectionContext(leaveByBackButton);
  let handled: unknown;
  const register = (_: number, handle: (next: () => void) => unknown) => (handled = handle(() => undefined));
  TestBed.inject(Platform).backButton.next({ register });
  await handled;
  expect(done.join(', ')).toBe(expected);
});
