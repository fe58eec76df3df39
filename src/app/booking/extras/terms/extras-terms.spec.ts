import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../../testing/airline';
import { SsrCode } from '../../../core/model/booking/ssr-codes';
import { ExtrasTerms } from './extras-terms';
import { getTermsTitle } from './terms-title';

const { ServiceAnimal, WheelchairShortDistances, PetInCabin, CarSeat, Stroller, HearingImpaired } = SsrCode;

function show(ssrCodes: readonly SsrCode[], airline = new TestAirline()) {
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const fixture = TestBed.createComponent(ExtrasTerms, { bindings: [inputBinding('ssrCodes', () => ssrCodes)] });
  const screen = fixture.nativeElement as HTMLElement;
  const terms = () => screen.querySelector('#ti-terms-and-conditions');
  return { airline, fixture, screen, terms };
}

it.each([
  [[PetInCabin], 'Pet In Cabin Terms & Conditions'],
  [[ServiceAnimal, WheelchairShortDistances], 'wheelchair needs'],
  [[CarSeat, Stroller], 'car seat'],
  [[HearingImpaired], ''],
])('titles the terms of %j "%s"', (codes, title) => {
  expect(getTermsTitle(codes)).toBe(title);
});

it('shows the articles in the order of the codes', async () => {
  const { fixture, screen, terms } = show([ServiceAnimal, WheelchairShortDistances]);
  await vi.waitFor(() => expect(terms()).toBeTruthy());
  expect(screen.querySelector('h2')?.textContent).toBe('Wheelchair Needs');
  const [dogs, chairs] = terms()!.innerHTML.split('<br>');
  expect([dogs, chairs].map((text) => /dog|wheelchair/.exec(text!)?.[0])).toEqual(['dog', 'wheelchair']);
  expect(fixture.isStable()).toBe(true);
});

it("shows an error when the terms can't be loaded, and tries again", async () => {
  const airline = new TestAirline();
  await airline.trouble({ operation: 'api/v1/orgs/sandbox-organisation/answers/pets-in-cabin', status: 503 });
  const { screen, terms } = show([PetInCabin], airline);
  await vi.waitFor(() => expect(screen.textContent).toContain("couldn't be loaded"));
  await airline.endTrouble();
  screen.querySelector('button')!.click();
  await vi.waitFor(() => expect(terms()?.textContent).toContain('Small dogs and cats'));
});
