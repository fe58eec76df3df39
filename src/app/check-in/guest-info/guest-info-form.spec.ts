import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { fillIn } from '../../../testing/fill-in';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { changesOf, guestInfoOf } from './guest-info';
import { GuestInfoForm } from './guest-info-form';

it('keeps the dots of a covered traveler number, leaves out a typed hyphen, and asks for the birthday before the gender', async () => {
  TestBed.configureTestingModule({ providers: [new TestFlags().provider] });
  const guest = guestInfoOf({
    passengerKey: 'P1',
    name: { first: 'Ada', last: 'Kline' },
    travelDocuments: [{ documentTypeCode: 'K', number: 'TT1234567' }],
  });
  const fixture = TestBed.createComponent(GuestInfoForm, {
    bindings: [inputBinding('guest', () => guest), inputBinding('index', () => 0), inputBinding('asksForReach', () => true)],
  });
  await fixture.whenStable();
  const { labelled, type } = fillIn(fixture);
  const number = labelled('Known Traveler Number');
  expect(number.value).toBe('••••••567');
  await type('Known Traveler Number', 'TT-7654321');
  expect([number.value, guest.group.value.knownTravelerNumber, guest.group.controls.knownTravelerNumber.valid]).toEqual([
    'TT7654321',
    'TT7654321',
    true,
  ]);
  expect(shownText(fixture.nativeElement as HTMLElement)).toMatch(/Date of Birth.*Gender/);
});

it('keeps a guest’s phone number from abroad when only the email address is corrected', async () => {
  TestBed.configureTestingModule({ providers: [new TestFlags().provider] });
  // +65 8234 5678
  const guest = guestInfoOf({ passengerKey: 'P1', addresses: [{ status: 'Contact', phone: '6582345678', emailAddress: 'ada@' }] });
  const fixture = TestBed.createComponent(GuestInfoForm, {
    bindings: [inputBinding('guest', () => guest), inputBinding('index', () => 0), inputBinding('asksForReach', () => true)],
  });
  await fixture.whenStable();
  await fillIn(fixture).type('Email', 'ada@tavro.example');
  expect(changesOf(guest).contact?.addressDetails).toMatchObject({ phone: '6582345678', emailAddress: 'ada@tavro.example' });
});
