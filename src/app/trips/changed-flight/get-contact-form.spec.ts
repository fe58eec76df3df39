/*
 * Drives the contact form as a guest would, by label and button text, against a test airline that
 * records the requests. `open` sets up the providers, renders the form with or without a booking's
 * code, and returns the helpers together with the spies. The tests then check which fields hold
 * back the button, what is sent, and what is left in the form afterwards.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { recordEvents } from '../../../testing/recorded-events';
import { typeKeys } from '../../../testing/type-keys';
import { NotificationService } from '../../platform/notifications/notification-service';
import { GetContactForm } from './get-contact-form';

async function open(recordLocator = '') {
  const airline = new TestAirline();
  const events = recordEvents();
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      events.provider,
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  const sent = vi.fn();
  const bindings = [inputBinding('recordLocator', () => recordLocator), outputBinding('sendSuccess', sent)];
  const fixture = TestBed.createComponent(GetContactForm, { bindings });
  await fixture.whenStable();
  return { airline, events, showNotification, sent, element: fixture.nativeElement as HTMLElement, ...fillIn(fixture) };
}

it('sends a request about a booking, and keeps the typed values for another try after a failure', async () => {
  const { airline, events, showNotification, sent, labelled, type, press, button } = await open('k7qm2x');
  expect(labelled('Reservation confirmation code').disabled).toBe(true);
  await type('Your name', 'Hana Sato');
  // Eleven digits, but the calling code isn't 1, so the phone rule refuses it.
  await type("What's the best number", '+2 201 555 0123');
  expect(button('Send Request').disabled).toBe(true);
  await type("What's the best number", '+1 201 555 0123');

  await airline.trouble({ operation: 'guest_form', status: 500 });
  await press('Send Request');
  await vi.waitFor(() => expect(showNotification.mock.lastCall?.[0]).toBe('The message was not able to be sent, please try again.'));
  expect(sent).not.toHaveBeenCalled();
  expect(labelled('Your name').value).toBe('Hana Sato');

  // `sendToGet` ignores a press while a request is running, so the second try has to wait until
  // the first has ended.
  await vi.waitFor(() => expect(button('Send Request').getAttribute('aria-disabled')).toBeNull());
  await press('Send Request');
  await vi.waitFor(() => expect(sent).toHaveBeenCalledOnce());
  // The code was given in lower case and is sent in capitals. It and the category are sent
  // although their fields are disabled.
  expect((await airline.calls('guest_form')).at(-1)!.body).toMatchObject({
    variables: {
      input: {
        recordLocator: 'K7QM2X',
        name: 'Hana Sato',
        customer: { email: '', phoneNumber: '+1 201 555 0123' },
        customerMessage: { category: 'AnExistingReservation', textBody: '' },
      },
    },
  });
  // One analytics event for each try: the failed one, then the successful one.
  expect(events.sent.map(({ has_error }) => has_error)).toEqual([true, false]);
});

it('requires a confirmation code only for a reservation, and only the contact details for the chosen kind of reply', async () => {
  const { element, labelled, type, tick, choose, button } = await open();
  const isReady = () => !button('Send Request').disabled;
  await type('Your name', 'Hana Sato');
  await type("What's the best number", '+1 201 555 0123');
  await choose('Please select an option', 'Making a new reservation');
  expect(element.textContent).not.toContain('confirmation code');
  expect(isReady()).toBe(true);

  await choose('Please select an option', 'Past reservation');
  // The rule wants exactly six letters or digits. 'abc12' has five, and so has 'abc-12', as the
  // hyphen doesn't count.
  for (const [code, isGood] of [
    ['', false],
    ['abc12', false],
    ['abc-12', false],
    ['abc123', true],
  ] as const) {
    await type('Reservation confirmation code', code);
    expect(isReady(), code).toBe(isGood);
  }
  // Ticking the box empties and disables the code field. A disabled field doesn't count towards
  // validity, so the form is ready without a code.
  await tick("I don't know my reservation");
  expect(labelled('Reservation confirmation code')).toMatchObject({ value: '', disabled: true });
  expect(isReady()).toBe(true);

  // Changing the kind of reply clears both contact fields. The email address is now required and
  // empty; going back to text messages shows that the number typed at the start is gone too.
  await tick('Email (Slower');
  expect(isReady()).toBe(false);
  await type('Email', 'hana@tavro.example');
  await tick('Text message');
  expect(labelled("What's the best number").value).toBe('');
});

it('accepts the ten digits of a phone number, and adds the calling code', async () => {
  const { airline, type, choose, press, labelled } = await open();
  // Typed key by key, so that the mask formats the digits on the way. The calling code is added
  // only on sending.
  typeKeys(labelled("What's the best number"), '2015550123');
  expect(labelled("What's the best number").value).toBe('(201) 555-0123');
  await type('Your name', 'Hana Sato');
  await choose('Please select an option', 'Making a new reservation');
  await press('Send Request');
  // The request may not have arrived yet, so there may be no last call at first.
  await vi.waitFor(async () =>
    expect((await airline.calls('guest_form')).at(-1)?.body).toMatchObject({
      variables: { input: { customer: { phoneNumber: '+1 201 555 0123' } } },
    }),
  );
});
