/*
 * Drives the directive through a host whose signal supplies the times, and checks when the content
 * appears, disappears or gives way to an error.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IfRedEye } from './if-red-eye';

@Component({
  selector: 'app-host',
  imports: [IfRedEye],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<b *ifRedEye="times()">Next day</b>`,
})
class Host {
  /**
   * Starts with a valid pair, as the directive throws on missing times.
   */
  readonly times = signal(['2024-03-05T06:00:00', '2024-03-05T08:00:00']);
}

it('shows its content once while the flight lands on a later day', async () => {
  const fixture = TestBed.createComponent(Host);
  // Calls share one fixture, so each starts from the view that the previous one left.
  const shownWith = async (...times: string[]) => {
    fixture.componentInstance.times.set(times);
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent;
  };
  expect(await shownWith('2024-03-05T06:00:00', '2024-03-05T08:00:00')).toBe('');
  expect(await shownWith('2024-03-05T23:30:00', '2024-03-06T05:10:00')).toBe('Next day');
  // A second overnight pair in a row must keep the existing view. Adding another would give 'Next
  // dayNext day'.
  expect(await shownWith('2024-03-05T22:30:00', '2024-03-06T04:10:00')).toBe('Next day');
  expect(await shownWith('2024-03-06T05:10:00', '2024-03-05T23:30:00')).toBe('');
});

it('throws an error if there is no arrival time', () => {
  const fixture = TestBed.createComponent(Host);
  fixture.componentInstance.times.set(['2024-03-05T06:00:00', '']);
  // `detectChanges` runs the directive synchronously, so its error reaches `toThrow`.
  expect(() => fixture.detectChanges()).toThrow('Departure and Arrival times not set');
});
