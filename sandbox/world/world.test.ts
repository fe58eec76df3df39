/*
 * Runs the sandbox's world through whole stories, in which flights are sold, paid for, moved,
 * cancelled and refunded. Many tests start from the unpaid booking that soldTrip builds, and
 * tripPaidWithPoints and cancelledTrip take it on to a state with something to refund. Tests about
 * members, receipts or demo trips make a World of their own, so that they begin with fresh data.
 * Where time matters, whileAhead moves the sandbox clock for the length of a callback.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Call, Wire } from '../kernel/call';
import { committedForm } from '../services/booking-form';
import { payment as payments } from '../services/payment';
import { insurancePayment } from '../services/travel-insurance';
import { tripLists } from '../services/trip-lists';
import { tripReceipts } from '../services/trip-receipts';
import type { BookedJourney, Booking } from './booking';
import { firstSegment, scheduleOf } from './booking';
import { Bookings } from './bookings';
import { whileAhead } from './clock';
import { demoBookings } from './demo-trips';
import { fareKey, readFareKey, termsFor } from './fare-keys';
import type { FareClass } from './fares';
import { fareCharges, priceOf, seatsAtThisPrice } from './fares';
import type { Member } from './members';
import { moveJourney } from './moved-journeys';
import { operationOf } from './operations';
import { isRefundedInFull, newPayment, payBack, refundsDue, refusalOf } from './payments';
import { addJourney, cancelJourney, dropCancelFees, isGone, newBooking, removeJourney, sellBundle } from './sale';
import type { Journey } from './schedule';
import { findJourney, journeysOn } from './schedule';
import { addService, removeService, serviceKey } from './special-services';
import { stations } from './stations';
import { addDays, DAY, HOUR, localTime, MINUTE, momentOf, offsetAt } from './time';
import { writeToken } from './tokens';
import { sumOf, totalsOf } from './totals';
import { upgrade, upgradesFor } from './trip-benefits';
import { World } from './world';

/**
 * Far enough ahead that a trip bought now begins more than a week later, which a full refund
 * depends on.
 */
const soon = addDays(new Date().toISOString().slice(0, 10), 40);

await test('local times convert to moments and back on every day of the year, even when clocks change', () => {
  for (const zone of new Set(stations.map((station) => station.zone))) {
    for (let day = 0; day < 365; day++) {
      const date = addDays('2027-01-01', day);
      // Leaves out the hour from two to three, which clocks may skip.
      for (const minutes of [0, 90, 200, 1439]) {
        // Writes the expected clock as if the zone were UTC, so 90 minutes on 2027-01-01 give
        // 2027-01-01T01:30:00. Where clocks go back at two, 01:30 comes twice that day, and either
        // moment passes because both read the same.
        const clock = new Date(Date.parse(`${date}T00:00:00Z`) + minutes * MINUTE).toISOString().slice(0, 19);
        assert.equal(localTime(momentOf(date, minutes, zone), zone), clock, zone);
      }
    }
  }
  // 18:00 UTC is around noon in both zones, hours after the change on 14 March. Offsets are in
  // minutes: Denver goes from 7 hours behind UTC to 6, and Phoenix stays at 7.
  const noon = (date: string, zone: string) => offsetAt(zone, Date.parse(`${date}T18:00:00Z`));
  assert.deepEqual([noon('2027-03-13', 'America/Denver'), noon('2027-03-14', 'America/Denver')], [-420, -360]);
  assert.deepEqual([noon('2027-03-13', 'America/Phoenix'), noon('2027-03-14', 'America/Phoenix')], [-420, -420]);
});

await test('every journey charges its fare exactly as shown', () => {
  const pairs = [
    ['BOS', 'SEA'],
    ['MIA', 'NAS'],
    ['MBJ', 'ATL'],
    ['PDX', 'RDU'],
  ] as const;
  // Seven days in a row cover each weekday of the timetable.
  const journeys = pairs.flatMap(([from, to]) => [0, 1, 2, 3, 4, 5, 6].flatMap((day) => journeysOn(from, to, addDays(soon, day))));
  // Makes sure that the sample has a connecting journey and a flight with several legs. Otherwise
  // the loop below could pass without having tried them.
  assert.ok(journeys.some(({ segments }) => segments.length > 1) && journeys.some(({ segments }) => segments[0]!.legs.length > 1));
  const terms = termsFor('MonetaryOnly');
  for (const journey of journeys) {
    // The key alone must be enough to rebuild the whole journey.
    assert.deepEqual(findJourney(journey.key), journey);
    for (const fareClass of ['NO', 'EZ'] satisfies FareClass[]) {
      const charges = fareCharges(journey, fareClass, terms).flat();
      assert.equal(sumOf(charges), priceOf(journey, fareClass, terms.quotedOn));
      assert.ok(charges.every(({ amount }) => Number.isInteger(amount) && amount > 0));
      assert.deepEqual(readFareKey(fareKey(journey, fareClass, terms)), { journey, fareClass, terms });
    }
  }
});

await test('a fare is sold to no more guests than it has seats', () => {
  const terms = termsFor('MonetaryOnly');
  for (const journey of journeysOn('DEN', 'LAS', soon)) {
    // Tries both sides of the limit: with 5 seats left, a party of 5 still gets the fare and a
    // party of 6 doesn't.
    const seats = seatsAtThisPrice(journey, 'NO');
    assert.deepEqual(
      [isGone({ journey, fareClass: 'NO', terms }, seats), isGone({ journey, fareClass: 'NO', terms }, seats + 1)],
      [false, true],
    );
  }
});

/**
 * Two guests and an infant fly out and return a week later, with a bundle on the first journey
 * only. Nothing is paid yet, and each call builds a new booking, so tests may change it freely.
 */
function soldTrip() {
  const booking = newBooking({ types: [{ type: 'ADT', count: 2 }], infantCount: 1 });
  const terms = termsFor('MonetaryOnly');
  const journeys = [journeysOn('ATL', 'MBJ', soon)[0]!, journeysOn('MBJ', 'ATL', addDays(soon, 7))[0]!];
  for (const journey of journeys) addJourney(booking, { journey, fareClass: 'EZ', terms });
  sellBundle(booking, booking.journeys[0]!, 'BZU');
  return booking;
}

await test('a payment settles the balance, and a cancelled journey is refunded', () => {
  const booking = soldTrip();
  const { total, balance } = totalsOf(booking);
  assert.equal(balance, total);
  booking.payments.push(newPayment({ code: 'VI', amount: balance, account: null }));
  assert.equal(totalsOf(booking).balance, 0);

  removeJourney(booking, booking.journeys[0]!);
  // A negative balance is money owed to the traveller. It is less than the total because the
  // second journey still has to be paid for.
  const credit = -totalsOf(booking).balance;
  assert.ok(credit > 0 && credit < total);
  // Besides returning the refunds as positive amounts, payBack enters them in the booking, which
  // brings the balance back to zero.
  const refunds = payBack(booking);
  assert.equal(
    refunds.reduce((sum, { amount }) => sum + amount, 0),
    credit,
  );
  assert.equal(totalsOf(booking).balance, 0);
});

await test('a fare can only sell out until it is booked', () => {
  const booking = soldTrip();
  // A function, because the same two accounts are tried again after each change to the booking.
  // Only the refusal of the first depends on the booking's state.
  const codes = () => ['4000000000000010', '4000000000000002'].map((account) => refusalOf(account, booking)?.code);
  assert.deepEqual(codes(), ['B13', 'B37']);
  booking.locator = 'BOOKED';
  assert.deepEqual(codes(), [undefined, 'B37']);
  // A moved journey brings back the first refusal, although the booking has its locator by now.
  booking.journeys[0]!.moved = 'free';
  assert.deepEqual(codes(), ['B13', 'B37']);
});

/** A trip whose flights cost 300 and 200 dollars, of which 100 were paid with points. */
function tripPaidWithPoints() {
  const booking = soldTrip();
  // Leaves only the fares to pay for, so that the amounts below are exact.
  for (const guest of booking.guests) Object.assign(guest, { fees: [], infant: null });
  // Cents for each of the two guests: 15,000 and 10,000 make 25,000, and twice that is the 50,000
  // that the two payments cover.
  const prices = [15_000, 10_000];
  booking.journeys.forEach((journey, i) => (journey.charges = [[{ type: 'FarePrice', code: '', amount: prices[i]! }]]));
  booking.payments = [newPayment({ code: 'LY', amount: 10_000, account: null }), newPayment({ code: 'VI', amount: 40_000, account: null })];
  assert.equal(totalsOf(booking).balance, 0);
  removeJourney(booking, booking.journeys[0]!);
  return booking;
}

await test('a refund that the airline has caused returns a share of the points, any other one returns points first', () => {
  // Leaving choosesMoney undefined stands for a refund that the airline hasn't caused. Both true
  // and false mean that it has, and here they lead to the same split.
  const refundsOf = (choosesMoney?: boolean) =>
    payBack(tripPaidWithPoints(), undefined, choosesMoney).map(({ payment, amount }) => [payment.code, amount]);
  for (const choosesMoney of [true, false]) {
    // Points paid 10,000 of 50,000 cents, a fifth. The removed journey frees 30,000, so 6,000 go
    // back as points and 24,000 to the card.
    assert.deepEqual(refundsOf(choosesMoney), [
      ['LY', 6000],
      ['VI', 24_000],
    ]);
  }
  // Of the same 30,000 cents, the points payment is returned whole before the card gets the
  // remaining 20,000.
  assert.deepEqual(refundsOf(), [
    ['LY', 10_000],
    ['VI', 20_000],
  ]);
});

/** A paid trip that was bought this many hours ago, and the same trip without the journeys at these places. */
function cancelledTrip(places: number[], hoursAgo: number, fareClass: FareClass = 'EZ') {
  const committed = soldTrip();
  committed.bookedAt = new Date(Date.now() - hoursAgo * HOUR).toISOString();
  // Only the class changes. The charges stay those of the EZ sale, whatever class a test asks for.
  for (const journey of committed.journeys) journey.fareClass = fareClass;
  // Just one guest has this service, and just on the first journey. That is enough for the whole
  // first journey to be refunded to the card after the first day, while the second one comes back
  // as credit.
  addService(committed, serviceKey(committed.journeys[0]!.key, 'OFOP', committed.guests[1]!.key, 2000), null);
  // Comes after the service was added, so that the payment covers its price too.
  committed.payments = [newPayment({ code: 'VI', amount: totalsOf(committed).total, account: null })];
  const booking = structuredClone(committed);
  // Picked before any of them is cancelled, so that the places still count the journeys as they
  // were bought.
  const gone = places.map((place) => booking.journeys[place]!);
  // The right to a full refund is judged by the trip as it was committed, not by the copy that is
  // losing its journeys.
  for (const journey of gone) cancelJourney(booking, journey, isRefundedInFull(committed));
  return { committed, booking, gone };
}

await test('each cancelled flight is refunded by its own option, and everything within a day of the purchase', () => {
  const refunded = (places: number[], hoursAgo: number) => {
    const { committed, booking } = cancelledTrip(places, hoursAgo);
    const refunds = refundsDue(booking, committed);
    const sumWhere = (wanted: boolean) => refunds.reduce((sum, { asCredit, amount }) => (asCredit === wanted ? sum + amount : sum), 0);
    return { toCard: sumWhere(false), asCredit: sumWhere(true) };
  };
  // 48 hours are past the first day, so each journey follows its own option.
  const [first, second] = [refunded([0], 48), refunded([1], 48)];
  assert.ok(first.toCard > 0 && second.asCredit > 0);
  assert.deepEqual([first.asCredit, second.toCard], [0, 0]);
  // Cancelling both at once must give the same split as cancelling each alone.
  assert.deepEqual(refunded([0, 1], 48), { toCard: first.toCard, asCredit: second.asCredit });
  // One hour after the purchase, the part that would have become credit goes to the card as well.
  assert.deepEqual(refunded([0, 1], 1), { toCard: first.toCard + second.asCredit, asCredit: 0 });
});

await test('flight credits come back as credits, even if the card gets its money back', () => {
  const { committed, booking } = cancelledTrip([0, 1], 1);
  const [payment] = booking.payments;
  // Splits the one payment in two with the same sum, so the amount to refund doesn't change.
  booking.payments = [newPayment({ code: 'CF', amount: 5000, account: null }), { ...payment!, amount: payment!.amount - 5000 }];
  const refunds = refundsDue(booking, committed).map((refund) => [refund.payment.code, refund.asCredit]);
  assert.deepEqual(refunds, [
    ['CF', true],
    ['VI', false],
  ]);
});

await test('a trip that was bought less than a week before it begins is not refunded in full', () => {
  const { committed } = cancelledTrip([], 1);
  const { departure } = firstSegment(committed.journeys[0]!);
  // Sets the clock to so many days before departure, with the purchase an hour earlier. Both cases
  // are thus within a day of buying, and only the time left until the flight differs: 8 days and
  // an hour, or 6 days and an hour.
  const isInFull = (daysBefore: number) =>
    whileAhead(departure - daysBefore * DAY - Date.now(), () =>
      isRefundedInFull({ ...committed, bookedAt: new Date(departure - daysBefore * DAY - HOUR).toISOString() }),
    );
  assert.deepEqual([isInFull(8), isInFull(6)], [true, false]);
});

await test('the airline keeps half of a No Flex fare, unless it is cancelled at once or replaced by another flight', () => {
  const keptOf = (booking: Booking) => sumOf(booking.guests.flatMap(({ fees }) => fees.flatMap(({ charges }) => charges)));
  const { booking, gone } = cancelledTrip([0, 1], 48, 'NO');
  // Half of the fare for each of two guests equals the whole fare of one, so the charges of the
  // journeys are summed just once. Fees for services must be gone too, or the left side would be
  // higher.
  assert.equal(keptOf(booking), sumOf(gone.flatMap(({ charges }) => charges.flat())));
  dropCancelFees(booking);
  assert.deepEqual([keptOf(booking), keptOf(cancelledTrip([0, 1], 1, 'NO').booking)], [0, 0]);
});

await test('credits go to the member on the trip, whoever is signed in', () => {
  const world = new World();
  const [maya, noah] = world.members.list as [Member, Member];
  const booking = structuredClone(world.bookings.find('AHEADX')!);
  const before = [maya, noah].map(({ credits }) => credits.available);
  // The negative payment grants 50 dollars of credit, and the positive one spends 10 dollars of
  // it.
  booking.payments.push(newPayment({ code: 'CS', amount: -5000, account: null }), newPayment({ code: 'CF', amount: 1000, account: null }));
  noah.credits.add(30);
  world.bookings.keep(booking, noah);
  // Maya gains the 50 although Noah is signed in. Noah got 30 beforehand and pays the 10, which
  // leaves 20 more than at the start.
  assert.deepEqual(
    [maya, noah].map(({ credits }, i) => Math.round(credits.available - before[i]!)),
    [50, 20],
  );
});

await test('a flight credit pays until the end of its last day', () => {
  const world = new World();
  const [member] = world.members.list as [Member];
  const { list, available: amount } = member.credits;
  // The expiry is written without a zone and is read here as UTC. It is the first moment at which
  // the credit no longer pays.
  const expiry = Date.parse(`${list[0]!.expires}Z`);
  const payWithAll = (now: number) =>
    whileAhead(now - Date.now(), () => {
      const session = Object.assign(world.sessions.start(), { member, booking: soldTrip() });
      // Asks for everything that was available at the start, so the payment must fail as soon as
      // one of the credits has expired.
      const paid = { paymentMethodCode: 'CF', amount, paymentFields: { ACCTNO: member.customerNumber } };
      payments.operations!['addPayments']!['addPayments']!({ input: { payments: [paid] } }, { world, token: session.token } as Call);
    });
  assert.doesNotThrow(() => payWithAll(expiry - MINUTE));
  assert.throws(() => payWithAll(expiry), { code: 'B37' });

  whileAhead(expiry - Date.now(), () => member.credits.spend(10));
  // The expired credit is passed over, and the 10 dollars come from the next one as 1000 cents.
  // The 0 also shows that adding a payment to a session doesn't use up credit yet.
  assert.deepEqual(
    list.map(({ cents, left }) => cents - left),
    [0, 1000],
  );
});

await test('a receipt contains trip protection, also after the trip was changed', () => {
  const world = new World();
  const call = { world, params: { recordLocator: 'AHEADX' }, query: { lastName: 'Kline' } } as unknown as Call;
  const receipt = () => tripReceipts.rest!['GET trip-receipts/:recordLocator']!(call).data;
  const before = receipt();
  const totals = totalsOf(world.bookings.find('AHEADX')!);
  // Copied before the purchase, so this booking knows nothing of the policy. Keeping it afterwards
  // must not lose the premium.
  const session = structuredClone(world.bookings.find('AHEADX')!);
  const policy = { quoteId: 'Q-1', totalPremium: '9.30', outboundJourney: { departureTime: `${soon}T09:00:00` }, payments: [{}] };
  // The code is in lower case on purpose: the purchase has to find the trip all the same.
  insurancePayment.operations!['purchase']!['purchase']!({ input: { recordLocator: 'aheadx', purchase: policy } }, call);
  world.bookings.keep(session);

  const { paymentBreakdown, totalPaid, transactions } = receipt();
  // Compared in whole cents, because the difference of two dollar amounts may not be exact.
  assert.equal(Math.round((totalPaid.amount - before.totalPaid.amount) * 100), 930);
  const news = [paymentBreakdown.slice(before.paymentBreakdown.length), transactions.slice(before.transactions.length)];
  assert.deepEqual(news, [
    [{ label: 'TRIP PROTECTION', level: 1, pointAmount: 0, amount: 9.3, displayPlus: false }],
    [{ label: 'Trip Protection', pointAmount: 0, amount: 9.3 }],
  ]);
  assert.deepEqual(totalsOf(world.bookings.find('AHEADX')!), totals);
});

await test('a moved flight gets the chosen bundle, and costs no more than the one before if that was dearer', () => {
  const booking = newBooking({ types: [{ type: 'ADT', count: 1 }] });
  const terms = termsFor('MonetaryOnly');
  const [old, other] = journeysOn('DEN', 'LAS', soon) as [Journey, Journey];
  addJourney(booking, { journey: old, fareClass: 'EZ', terms });
  const [from] = booking.journeys as [BookedJourney];
  // A price set by hand, 900 dollars, makes the old flight the dearer one whatever the timetable
  // offers.
  from.charges = [[{ type: 'FarePrice', code: '', amount: 90_000 }]];
  moveJourney(booking, from, { journey: other, fareClass: 'EZ', terms }, false, 'EZU');
  assert.deepEqual([booking.journeys[0]!.key, booking.journeys[0]!.stays[0]!.bundle], [other.key, 'EZU']);
  // The total stays at the old price: the move gives no money back, and the chosen bundle adds
  // nothing.
  assert.equal(totalsOf(booking).total, 90_000);
});

await test('an upgraded bundle stays marked when the flight is moved, until a bundle is bought', () => {
  const booking = soldTrip();
  const [from] = booking.journeys as [BookedJourney];
  // Goes down from the BZU of soldTrip to EZU, so that the upgrade has a step to take.
  sellBundle(booking, from, 'EZU');
  upgrade(booking, upgradesFor(booking)[0]!);
  const { from: origin, to: destination } = scheduleOf(from);
  const other = journeysOn(origin, destination, addDays(soon, 3))[0]!;
  moveJourney(booking, from, { journey: other, fareClass: 'EZ', terms: from.terms }, true);
  // Looks the stay up again on each call by the new journey's key, because moving and selling may
  // replace the objects.
  const stay = () => booking.journeys.find(({ key }) => key === other.key)!.stays[0]!;
  assert.deepEqual([stay().bundle, stay().isUpgraded], ['BZU', true]);
  // Sells the bundle that the guest already has, so the mark is what has to change.
  sellBundle(
    booking,
    booking.journeys.find(({ key }) => key === other.key)!,
    'BZU',
  );
  assert.equal(stay().isUpgraded, undefined);
});

await test('a paid pet that is removed and added again costs the same', () => {
  const booking = soldTrip();
  const [{ key: journey, stays }] = booking.journeys as [BookedJourney];
  const guest = booking.guests[0]!.key;
  addService(booking, serviceKey(journey, 'PETC', guest, 8000), null);
  const committed = structuredClone(booking);
  // One key per segment of the journey, this time without a price.
  const booked = stays.filter((stay) => stay.guest === guest).map(({ segment }) => serviceKey(segment, 'PETC', guest));
  for (const key of booked) removeService(booking, key);
  assert.equal(totalsOf(committed).total - totalsOf(booking).total, 8000);
  // The keys carry no price, so the 8000 must come from the committed booking that is passed
  // along.
  for (const key of booked) addService(booking, key, null, committed);
  assert.equal(totalsOf(booking).total, totalsOf(committed).total);
});

await test('each key commits only once, and a refused commit keeps no payment', () => {
  const bookings = new Bookings();
  const session = { token: 'one', expires: '', booking: soldTrip() };
  session.booking.payments.push(newPayment({ code: 'VI', amount: totalsOf(session.booking).balance, account: null }));
  // This last name makes the commit fail.
  session.booking.guests[0]!.name = { first: 'Ann', middle: null, last: 'Fail' };
  bookings.commit(session, 'first');
  assert.equal(bookings.all.length, 0);
  assert.equal(session.booking.payments.length, 0);

  session.booking.guests[0]!.name.last = 'Lee';
  bookings.commit(session, 'second');
  // The same key again must do nothing, which the single booking at version 1 proves.
  bookings.commit(session, 'second');
  assert.deepEqual([bookings.all.length, bookings.all[0]?.version], [1, 1]);
  // Asking moves the status on: the first answer is still processing, and the next one reports
  // success with the locator as JSON text.
  assert.deepEqual(bookings.statusOf('second'), { status: 'processing', details: '' });
  assert.deepEqual(bookings.statusOf('second'), { status: 'success', details: `{"recordLocator":"${session.booking.locator}"}` });
});

await test('demo trips are in their intended states at every hour, and continue with the clock', () => {
  for (let hour = 0; hour < 24; hour += 1) {
    const world = new World();
    // The first call on a new world also creates its demo trips, at the hour being tried. Later
    // calls with a larger offset see the same trips grow older.
    const stateOf = (locator: string, at: number) =>
      whileAhead((hour + at) * HOUR, () => {
        const booking = world.bookings.find(locator)!;
        const leg = scheduleOf(booking.journeys[0]!).segments[0]!.legs[0]!;
        const { cancelled, departureDelay, airborne, onBlock } = operationOf(leg);
        // The sandbox clock is ahead of Date.now() by hour and at, so both are taken off to get
        // the time left until departure.
        const hours = (leg.departure - Date.now()) / HOUR - hour - at;
        const when = hours > 24 ? 'far ahead' : hours > 1 ? 'within a day' : 'boarding';
        // The first state that holds wins, so a cancelled flight isn't judged by its times.
        return cancelled ? 'cancelled' : onBlock ? 'landed' : airborne ? 'in the air' : departureDelay > 0 ? 'delayed' : when;
      });
    const states = ['AHEADX', 'CHECKN', 'BOARDX', 'DELAYD', 'CANCLD', 'FLYING', 'PASTXX'].map((locator) => stateOf(locator, 0));
    assert.deepEqual(states, ['far ahead', 'within a day', 'boarding', 'delayed', 'cancelled', 'in the air', 'landed'], `hour ${hour}`);
    // 30 hours are more than a day, yet the trips aren't reset, because the clock was moved.
    assert.deepEqual([stateOf('BOARDX', 1.5), stateOf('CHECKN', 30)], ['in the air', 'landed']);
  }
});

await test('a late flight is an upcoming trip until it has landed, and a cancelled one until it should have', () => {
  const world = new World();
  const listed = (email: string, locator: string, minutesLate: number) => {
    const { journeys } = world.bookings.find(locator)!;
    // The token expires far in the future, so it stays valid while the clock is ahead.
    const bearer = writeToken({ sub: world.members.byEmail(email)!.subject, exp: 1e10 });
    return whileAhead(scheduleOf(journeys[0]!).arrival + minutesLate * MINUTE - Date.now(), () => {
      const { upcomingTrips, pastTrips } = tripLists.operations!['tavroTrips']!['tavroTrips']!({}, { world, bearer } as Call);
      // Gives undefined if the trip isn't in the list, and null if it is there without an alert.
      // This tells the two lists apart.
      const alertIn = (trips: Wire[]) => trips.find(({ recordLocator }) => recordLocator === locator)?.statusAlert;
      return [alertIn(upcomingTrips), alertIn(pastTrips)];
    });
  };
  const { departureDelay, arrivalDelay } = operationOf(scheduleOf(world.bookings.find('DELAYD')!.journeys[0]!).segments[0]!.legs[0]!);
  // One minute before the delayed arrival the trip is still upcoming, and at the arrival itself it
  // is past.
  assert.deepEqual(listed('priya@tavro.example', 'DELAYD', arrivalDelay - 1), [`${departureDelay} minutes`, undefined]);
  assert.deepEqual(listed('priya@tavro.example', 'DELAYD', arrivalDelay), [undefined, null]);
  // A cancelled flight never lands, so its scheduled arrival is the limit.
  assert.deepEqual(listed('luis@tavro.example', 'CANCLD', -1), ['Flight Canceled', undefined]);
  assert.deepEqual(listed('luis@tavro.example', 'CANCLD', 1), [undefined, null]);
});

await test('no demo trip lacks a flight at any time, even when clocks are set back', () => {
  const { list } = new World().members;
  const found = new Set<string>();
  // Eastern clocks go back at 06:00 UTC on 7 November 2027, just when these 24 hours end, so trips
  // planned in them can reach across the change.
  for (let minutes = 0; minutes < 24 * 60; minutes += 10) {
    const ahead = Date.parse('2027-11-06T06:00Z') + minutes * MINUTE - Date.now();
    // Counts the journeys of each trip, so a flight that can't be found at some time gives a
    // different text and a second entry in the set.
    const trips = whileAhead(ahead, () => demoBookings(list).map(({ locator, journeys }) => `${locator} ${journeys.length}`));
    found.add(trips.join());
  }
  assert.equal(found.size, 1);
});

await test('a trip that leaves later has new keys and times, and keeps its seats and fees', () => {
  const world = new World();
  const seatsOf = () => world.bookings.find('BOARDX')!.journeys.flatMap(({ stays }) => stays.map(({ seat }) => seat));
  const departureOf = () => scheduleOf(world.bookings.find('BOARDX')!.journeys[0]!).departure;
  // Read before the trip is postponed, as the values to compare with.
  const [{ flights }, seats, departure] = [world.sales().find(({ locator }) => locator === 'BOARDX')!, seatsOf(), departureOf()];
  world.postpone({ recordLocator: 'BOARDX', minutes: 20 });
  const { journeyKeys } = world.postpone({ recordLocator: 'BOARDX', minutes: 15 });
  // Delays add up in one suffix: 20 and then 15 minutes give -35, counted from the original key.
  assert.deepEqual(journeyKeys, [`${flights[0]!.key}-35`]);
  assert.equal(departureOf(), departure + 35 * MINUTE);
  const form = committedForm(world.bookings.find('BOARDX')!);
  // Reads the seats from the form that travellers' bookings are sent in, to show that they are
  // still found under the new keys.
  assert.deepEqual(
    form.journeys[0]!.segments.flatMap(({ passengerSegment }) => passengerSegment.map(({ value }) => value.seats[0]?.unitDesignator)),
    seats,
  );
});
