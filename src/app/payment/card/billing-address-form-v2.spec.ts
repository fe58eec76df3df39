import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { of, Subject } from 'rxjs';
import { chooseOption } from '../../../testing/choose-option';
import { TestFlags } from '../../../testing/test-flags';
import { AddressService } from '../../core/account/address-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { PersonAddress } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BillingAddressFormV2 } from './billing-address-form-v2';
import { ControlAddedFormGroup } from './control-added-form-group';

/**
 * The state is in lower case on purpose of the check that the form turns it into 'MA'. The default
 * flag makes this the usual address wherever it is in the list.
 */
const HOME: PersonAddress = {
  lineOne: '24 Harbor Street',
  city: 'Boston',
  provinceState: 'ma',
  countryCode: 'US',
  postalCode: '02110',
  default: true,
};
/**
 * Country and province are names instead of codes, and the form has to find 'CA' and 'QC' for
 * them.
 */
const COTTAGE: PersonAddress = {
  lineOne: '7 Rue du Lac',
  city: 'Montréal',
  provinceState: 'Quebec',
  countryCode: 'Canada',
  postalCode: 'H2Y 1C6',
};

/**
 * State and postal code are empty here because each row of the saving test sets its own.
 */
const HOME_TYPED = { countryCode: 'US', line1: '24 Harbor Street', line2: '', city: 'Boston', state: '', zip: '' };

interface Setting {
  /** If it is missing, nobody is signed in. */
  saved?: Observable<PersonAddress[]>;
  /**
   * Follows from `saved` unless it is given. The login test gives both, to have addresses ready
   * for a member who is still signed out.
   */
  isSignedIn?: boolean;
  isTravelPro?: boolean;
}

/**
 * Without `saved`, the address service has no stream at all. That works because the form reads the
 * stream only after a sign-in.
 */
async function open({ saved, isSignedIn = !!saved, isTravelPro = false }: Setting = {}) {
  const addNavAddress = vi.fn(() => of({}));
  TestBed.configureTestingModule({
    providers: [
      new TestFlags({ [FeatureFlag.SaveAddressOnCheckout]: true }).provider,
      { provide: TravelProService, useValue: { isTravelPro$: of(isTravelPro) } },
      { provide: AddressService, useValue: { addresses$: saved, addNavAddress } },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
    ],
  });
  const store = TestBed.inject(StoreService);
  // Set before the component is created, so that it starts in this state instead of passing
  // through a login.
  store.authenticatedSubject.next(isSignedIn);
  const parent = new ControlAddedFormGroup({});
  // The input is required and ngOnInit reads it, so it has to be bound at creation.
  const fixture = TestBed.createComponent(BillingAddressFormV2, { bindings: [inputBinding('parentForm', () => parent)] });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // Compares the beginning of the label, so 'City' finds 'City*' and 'Postal Code' finds 'Postal
  // Code (Optional)'. The first match wins.
  const named = (label: string) =>
    [...element.querySelectorAll('label')].find(({ textContent }) => textContent.trim().replace(/\s+/g, ' ').startsWith(label));
  return {
    fixture,
    parent,
    store,
    form: fixture.componentInstance.billingAddressForm,
    labels: () => [...element.querySelectorAll('label')].map(({ textContent }) => textContent.trim().replace(/\s+/g, ' ')),
    text: () => element.textContent,
    addNavAddress,
    async tick(label: string) {
      named(label)!.click();
      await fixture.whenStable();
    },
    async fill(label: string, value: string) {
      // Goes from the label to its control, so a label that isn't connected to a field makes the
      // test fail.
      const control = named(label)!.control as HTMLInputElement | HTMLSelectElement;
      control.value = value;
      // Angular listens to 'change' on a select and to 'input' on a text field. The blur after it
      // marks the field as touched, for errors that wait for that.
      control.dispatchEvent(new Event(control.matches('select') ? 'change' : 'input'));
      control.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
    choose: (address: string) => chooseOption(fixture, element.querySelector<HTMLElement>('[role=combobox]')!, address),
  };
}

it.each(['St. Louis', 'Winston-Salem', 'Cancún', 'Montréal'])('accepts %s as a city', async (city) => {
  const { fill, form } = await open();
  await fill('City', city);
  expect(form.controls.city.valid).toBe(true);
});

it('explains what is wrong with a city', async () => {
  const { fill, text } = await open();
  await fill('City', 'Boston 2');
  expect(text()).toContain('City names should not contain numbers or special characters');
});

// The columns are the country, the labels that depend on it, the values typed, and the fields that
// must then be invalid. In the row for DO, the postal code 'x' and the missing province are both
// accepted.
it.each<[string, string[], Partial<Record<'line1' | 'line2' | 'zip', string>>, string[]]>([
  ['US', ['ZIP Code*', 'City*', 'State*'], { zip: '0211', line2: 'Apt #1', line1: '24 Harbor Street MA' }, ['line1', 'zip', 'state']],
  ['CA', ['Postal Code*', 'City*', 'Province*'], { zip: '02110' }, ['line1', 'zip', 'state']],
  ['DO', ['Postal Code (Optional)', 'City*', 'Province (Optional)'], { line1: 'Calle Duarte, casa azul', zip: 'x' }, []],
  ['JM', ['Postal Zone/Post Office (Optional)', 'City*', 'Parish*'], { line1: 'Hope Road (gate)' }, ['state']],
  ['BS', ['Postal Code (Optional)', 'City*'], { line1: '2 Bay Street' }, []],
])('asks for the parts of an address that %s uses', async (country, labels, typed, wrong) => {
  const { fill, form, labels: shown } = await open();
  // Gives the change of country a state to clear.
  await fill('State', 'MA');
  if (country !== 'US') {
    await fill('Country', country);
    expect(form.value.state).toBe('');
  } else {
    // The form starts with US, so choosing it would not be a change and would not clear the state.
    form.controls.state.reset();
  }
  form.patchValue({ city: 'Town', ...typed });
  // Skips the three labels that come before the ones in the table.
  expect(shown().slice(3)).toEqual(labels);
  // The names come in the order of the form's controls. The filter below puts the expected ones in
  // that order too, so the table may list them in any order.
  expect(Object.entries(form.controls).flatMap(([name, { valid }]) => (valid ? [] : [name]))).toEqual(
    ['line1', 'city', 'state', 'zip'].filter((name) => wrong.includes(name)),
  );
});

// The space after 'K1A' must not count towards the length, and the space in the middle of a whole
// code is optional.
it.each([
  ['K1A', false],
  ['K1A ', false],
  ['K1A0B1', true],
  ['k1a 0b1', true],
])('judges the Canadian postal code "%s" as complete: %s', async (zip, isWhole) => {
  const { fill, form, text } = await open();
  await fill('Country', 'CA');
  await fill('Postal Code', zip);
  // Validity and message are compared together, so the message has to appear exactly when the code
  // is refused.
  expect([form.controls.zip.valid, text().includes('Please enter a valid Postal Code')]).toEqual([isWhole, !isWhole]);
});

it('lets a travel agent leave everything out, but still refuses a wrong postal code', async () => {
  const { form, labels } = await open({ isTravelPro: true });
  expect(form.valid).toBe(true);
  expect(labels().join()).not.toMatch(/\*|Optional/);
  // Four digits are refused because the format rule for US stays in place when the required rules
  // are dropped.
  form.patchValue({ zip: '0211' });
  expect(form.valid).toBe(false);
});

it("fills in the member's usual address, and another one or none on request", async () => {
  // The usual address comes second, which shows that its default flag counts for more than the
  // order.
  const { form, choose, store, labels } = await open({ saved: of([COTTAGE, HOME]) });
  const home = { countryCode: 'US', line1: '24 Harbor Street', line2: '', city: 'Boston', state: 'MA', zip: '02110' };
  expect([form.value, store.billingAddressSubject.value]).toEqual([home, home]);
  expect(labels()).not.toContain('Save address for future payments');
  await choose('7 Rue du Lac');
  expect(form.value).toMatchObject({ countryCode: 'CA', city: 'Montréal', state: 'QC', zip: 'H2Y 1C6' });
  expect(form.valid).toBe(true);
  await choose('New Address');
  // A reset returns to the initial values, so the country goes from CA back to US.
  expect(form.value).toMatchObject({ countryCode: 'US', line1: '', state: '' });
  expect(labels()).toContain('Save address for future payments');
});

it('can be filled in before the saved addresses arrive, and then keeps what was typed', async () => {
  // Emits nothing until the test says so, which leaves time to type first.
  const saved = new Subject<PersonAddress[]>();
  const { fill, fixture, form, labels } = await open({ saved });
  // Typing makes the form dirty, and that is what keeps the saved address from replacing the text.
  await fill('City', 'St. Louis');
  saved.next([HOME]);
  await fixture.whenStable();
  expect(form.value).toMatchObject({ city: 'St. Louis', line1: '' });
  expect(labels()).toContain('Saved Addresses');
});

it("loads the member's addresses at login, and forgets them at logout", async () => {
  const { fixture, form, labels, store } = await open({ saved: of([HOME]), isSignedIn: false });
  expect(labels()).not.toContain('Saved Addresses');
  store.authenticatedSubject.next(true);
  await fixture.whenStable();
  expect(form.value.city).toBe('Boston');
  store.authenticatedSubject.next(false);
  await fixture.whenStable();
  expect(labels()).not.toContain('Saved Addresses');
});

// Each row has the typed address and the parts expected in the saved one. US keeps the trimmed
// postal code, JM keeps the state but drops the optional postal code, and CR drops both.
it.each([
  [
    { ...HOME_TYPED, state: 'MA', zip: '02110 ' },
    { provinceState: 'MA', postalCode: '02110' },
  ],
  [
    { ...HOME_TYPED, countryCode: 'JM', state: '01', zip: 'x' },
    { provinceState: '01', postalCode: '' },
  ],
  [
    { ...HOME_TYPED, countryCode: 'CR', state: 'x', zip: 'x' },
    { provinceState: '', postalCode: '' },
  ],
])('saves a new address once, and only on request', async (typed, kept) => {
  // Signed in without any saved address, which counts as a new address and so offers the checkbox.
  const { fixture, form, addNavAddress, tick } = await open({ saved: of([]) });
  form.setValue(typed);
  fixture.componentInstance.saveIfAsked();
  expect(addNavAddress).not.toHaveBeenCalled();
  await tick('Save address for future payments');
  fixture.componentInstance.saveIfAsked();
  // The first call has cleared the checkbox, so this one must not save again.
  fixture.componentInstance.saveIfAsked();
  expect(addNavAddress).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ lineOne: '24 Harbor Street', ...kept }));
});

it('is removed from the surrounding form when it closes', async () => {
  const { fixture, parent, form } = await open();
  expect(parent.get('billingAddressForm')).toBe(form);
  fixture.destroy();
  expect(parent.get('billingAddressForm')).toBeNull();
});
