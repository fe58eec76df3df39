/*
 * Checks that tapping a badge on a narrow screen opens the full text of that badge alone. Two
 * badges share the page, so a tooltip that reacts to its neighbour's tap would show up.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FlightBundleBadge } from './flight-bundle-badge';

@Component({
  imports: [FlightBundleBadge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-flight-bundle-badge productClass="EZ" bundleCode="EZU" />
    <shared-flight-bundle-badge productClass="NO" [bundleCode]="null" />
  `,
})
class TwoGuests {}

it('shows the full text of a badge that is tapped on a phone, but not of the others', async () => {
  const fixture = TestBed.createComponent(TwoGuests);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  // Returns the texts of both tooltips after the tap, in page order; an empty text means a closed
  // one.
  const tapOn = async (element: Element, width: number) => {
    vi.stubGlobal('innerWidth', width);
    (element as HTMLElement).click();
    await fixture.whenStable();
    return [...page.querySelectorAll('shared-mobile-click-tooltip')].map(({ textContent }) => textContent.trim());
  };
  await fixture.whenStable();
  const [first, second] = page.querySelectorAll('.badgeElement');
  // A width of 800 is too wide for the tooltip, while 700 is narrow enough.
  expect(await tapOn(first!, 800)).toEqual(['', '']);
  expect(await tapOn(first!, 700)).toEqual(['Bundle: Qira', '']);
  // Tapping the second badge also closes the first one's text.
  expect(await tapOn(second!, 700)).toEqual(['', 'Fare: No Flex']);
  expect(await tapOn(page, 700)).toEqual(['', '']);
  vi.unstubAllGlobals();
});
