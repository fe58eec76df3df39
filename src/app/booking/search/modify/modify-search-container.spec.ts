import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { TestAirline } from '../../../../testing/airline';
import { recordEvents } from '../../../../testing/recorded-events';
import { TestFlags } from '../../../../testing/test-flags';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { providePlatform } from '../../../platform/provide-platform';
import { SearchRecord } from '../../results/availability/search-record';
import { ModifySearchContainer } from './modify-search-container';

const search = {
  origin: 'BOS',
  destination: 'SAN',
  beginDate: '2099-03-05',
  endDate: null,
  passengers: { types: [{ type: 'ADT', count: 1 }] },
};

async function start(dynamicNav: unknown) {
  const [sendClickEvent, modified] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      ...new TestAirline().providers,
      ...providePlatform(),
      recordEvents().provider,
      new TestFlags({ 'dynamic-nav': dynamicNav }).provider,
      provideIonicAngular({ animated: false }),
      { provide: NotificationService, useValue: {} },
      { provide: AnalyticsService, useValue: { sendClickEvent, sendModalViewEvent: () => {} } },
    ],
  });
  const fixture = TestBed.createComponent(ModifySearchContainer, {
    bindings: [inputBinding('dataSource', () => 'availability'), outputBinding('modifyClick', modified)],
  });
  const line = () => (fixture.nativeElement as HTMLElement).querySelector('button');
  await fixture.whenStable();
  expect(line()).toBeNull();
  TestBed.inject(SearchRecord).begin(search);
  await fixture.whenStable();
  line()!.click();
  return { sendClickEvent, modified };
}

it('opens the search form over the page, and reports when it is closed without a search', async () => {
  const { sendClickEvent, modified } = await start(1);
  const close = await vi.waitFor(() => {
    const button = document.querySelector<HTMLElement>('[aria-label="Close modify search"]');
    expect(button).not.toBeNull();
    return button!;
  });
  expect(sendClickEvent).toHaveBeenCalledExactlyOnceWith('modify_search_open', '');
  close.click();
  expect(sendClickEvent).toHaveBeenCalledWith('modify_search_close', 'x_button');
  expect(modified).not.toHaveBeenCalled();
});

it.each([true, 0, null])('leaves the search to the page when the feature has the value %s', async (value) => {
  expect((await start(value)).modified).toHaveBeenCalledOnce();
});
