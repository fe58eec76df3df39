import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { visitNotice } from './visit-notice';

@Component({ selector: 'app-page-with-notice', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Page {
  readonly tell = visitNotice().tell;
}

it('closes a notice when the traveller leaves the page', async () => {
  const notifications = { showSticky: () => Promise.resolve({ toastId: 7 }), dismiss: vi.fn() };
  TestBed.configureTestingModule({ providers: [{ provide: NotificationService, useValue: notifications }] });
  const fixture = TestBed.createComponent(Page);
  await enterPage(fixture);
  fixture.componentInstance.tell('Your rental car will be canceled', { type: NotificationType.Error });
  expect(notifications.dismiss).not.toHaveBeenCalled();
  await leavePage(fixture);
  expect(notifications.dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 7 });
});
