/*
 * Clicks two rendered buttons, one with a name and a detail and one with neither, and checks the
 * exact arguments, in order, that reach a stubbed analytics service.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { TrackClick } from './track-click';

@Component({
  imports: [TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button sharedTrackClick="intl_hub_submit" eventDetail="passport">Submit</button>
    <button sharedTrackClick>Continue</button>
  `,
})
class Page {}

it("reports a press under the given name, or else under the button's label", async () => {
  const sendClickEvent = vi.fn();
  // The directive injects the service optionally but throws at a click without it, so the stub has
  // to be provided.
  TestBed.configureTestingModule({ providers: [{ provide: AnalyticsService, useValue: { sendClickEvent } }] });
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelectorAll('button').forEach((button) => button.click());
  // With neither given, the second button falls back to its text and to 'click'.
  expect(sendClickEvent.mock.calls).toEqual([
    ['intl_hub_submit', 'passport'],
    ['Continue', 'click'],
  ]);
});
