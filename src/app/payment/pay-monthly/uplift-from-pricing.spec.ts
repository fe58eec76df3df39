/*
 * Checks that the monthly price stays invisible while its amount is empty and appears once text is
 * written into the tag from outside Angular.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UpliftFromPricing } from './uplift-from-pricing';
import { UpliftService } from './uplift-service';

it('hides the monthly price until the provider has filled in the amount', async () => {
  // The empty status keeps the component from calling refresh, which this stub doesn't have.
  const uplift = { showFromPricing: signal(true), orderAmount: signal(22_500), currentStatus: signal('') };
  TestBed.configureTestingModule({ providers: [{ provide: UpliftService, useValue: uplift }] });
  const fixture = TestBed.createComponent(UpliftFromPricing);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const isHidden = () => !!element.querySelector('.invisible');
  expect(isHidden()).toBe(true);
  element.querySelector('[data-up-from-currency-unit-major]')!.textContent = '21';
  // The content observer reports changes asynchronously, so the check is repeated until it passes.
  await vi.waitFor(() => expect(isHidden()).toBe(false));
});
