/*
 * Runs the update alert as a real Ionic overlay in the document, with only the update service
 * replaced by a stub that reports one update at once. The cancel text decides the rest: which
 * buttons there are and whether the backdrop closes the alert.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { AppUpdateService } from '../../core/app-links/app-update-service';
import type { BookingAppUpdate } from '../../core/cms/cms-content';
import { AppUpdateAlertService } from './app-update-alert-service';

it.each([
  ['can wait', 'Later', ['Later', 'Update']],
  ['is required', '', ['Update']],
])('opens the store for an update that %s', async (_, cancelButtonText, labels) => {
  const data: BookingAppUpdate = { title: 'A new version is here', updateButtonText: 'Update', cancelButtonText };
  const openAppStoreEntry = vi.fn();
  const updates = { updateAvailable$: of({ data, url: 'https://store.example' }), openAppStoreEntry };
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), { provide: AppUpdateService, useValue: updates }],
  });
  TestBed.inject(AppUpdateAlertService).init();
  // init() returns nothing to wait for, so the document is polled until the alert is visible, for
  // 5000 ms at most.
  const alert = await vi.waitUntil(() => document.querySelector<HTMLIonAlertElement>('ion-alert:not(.overlay-hidden)'), 5000);
  const buttons = [...alert.querySelectorAll<HTMLElement>('.alert-button')];
  expect(buttons.map(({ textContent }) => textContent)).toEqual(labels);
  // Whether pressing outside the alert closes it.
  expect(alert.backdropDismiss).toBe(!!cancelButtonText);
  // The update button comes last with or without a cancel button.
  buttons.at(-1)!.click();
  expect(openAppStoreEntry).toHaveBeenCalledExactlyOnceWith('https://store.example');
});
