/*
 * Runs AddressService, and the AddressBook it makes for each person, against a TestAirline that
 * can be told to fail or to lose an answer. Each test begins with start(), which signs a member in
 * and loads the person, because the service finds its book by the person's key. Trouble has to be
 * announced before the call that should meet it. Subscriptions made with watch() write the street
 * lines of each list they get into the shared array `seen`, so the tests check both the lists and
 * how often they were emitted.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn, signOut } from '../../../testing/sign-in';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import type { PersonAddress } from '../model/account';
import { StoreService } from '../state/store-service';
import { AddressService } from './address-service';
import { PersonService } from './person-service';

async function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: GoogleAnalyticsService, useValue: {} }] });
  const store = TestBed.inject(StoreService);
  // The person is read right after the sign-in. Without a person key the service has no book, and
  // its calls would wait up to five seconds for one.
  const enter = async (email?: string) => {
    await signIn(airline, email);
    await firstValueFrom(TestBed.inject(PersonService).getPerson());
  };
  await enter();
  const service = TestBed.inject(AddressService);
  const seen: string[][] = [];
  const watch = () => service.addresses$.subscribe((addresses) => seen.push(streets(addresses)));
  // Counts only reads of the whole list: the path of a single address ends with its key, and a new
  // address is sent with POST.
  const reads = async () => (await airline.calls()).filter(({ method, operation }) => method === 'GET' && operation.endsWith('/addresses'));
  /** Makes trouble for the next requests to the list, or to the address with this key. */
  const trouble = (kind: object, key?: string) => {
    // The key is looked up at each call, so the trouble goes to the person who is signed in at
    // that moment. The path has to be encoded as AddressBook does it, or it would match no
    // request.
    const list = `nsk/v1/persons/${encodeURIComponent(store.snapshot().person!.personKey)}/addresses`;
    return airline.trouble({ operation: key ? `${list}/${encodeURIComponent(key)}` : list, ...kind });
  };
  // GET and POST share the list's path, so this hits a read only if no new address is sent first.
  const failNextRead = () => trouble({ status: 503 });
  return { store, service, enter, seen, watch, reads, trouble, failNextRead };
}

const streets = (addresses: readonly PersonAddress[] | null | undefined) => (addresses ?? []).map(({ lineOne }) => lineOne ?? '');
const cabin = { lineOne: '9 Lake View', city: 'Duluth', provinceState: 'MN', postalCode: '55802', countryCode: 'US' };

it('reads the list once for all subscribers, and emits each change to them', async () => {
  const { service, seen, watch, reads } = await start();
  watch();
  watch();
  await vi.waitFor(() => expect(seen).toEqual([['1 Pier Road'], ['1 Pier Road']]));
  expect(await reads()).toHaveLength(1);

  // Asks for a default address of another type, to show further down that toRequest overrules
  // both. `seen` stays at two entries, since create() alone doesn't touch the list.
  await firstValueFrom(service.createNavAddress({ ...cabin, default: true, addressTypeCode: 'H' }));
  expect(seen).toHaveLength(2);
  const { data } = await firstValueFrom(service.getNavAddresses());
  expect(data![1]).toMatchObject({ ...cabin, default: false, addressTypeCode: 'C' });
  await firstValueFrom(service.updateNavAddress({ ...data![1], lineOne: '10 Lake View' }));
  await firstValueFrom(service.deleteNavAddress(data![0]!.personAddressKey!));
  const lists = [['1 Pier Road', '9 Lake View'], ['1 Pier Road', '10 Lake View'], ['10 Lake View']];
  // An update or removal hands the list on twice, in read() and again in change(). The service
  // drops the equal repeat, so three changes seen by two watchers give six entries.
  expect(seen.slice(2)).toEqual(lists.flatMap((list) => [list, list]));
});

it('offers a new address at once, and saves it only once', async () => {
  const { service, seen, watch } = await start();
  watch();
  await firstValueFrom(service.addNavAddress(cabin));
  // The list holds the address by now, so create() reads it again, finds the match and sends no
  // second POST.
  await firstValueFrom(service.addNavAddress(cabin));
  expect(seen.at(-1)).toEqual(['1 Pier Road', '9 Lake View']);
});

it('gives the next person their own list, and adds a new address only to that one', async () => {
  const { service, enter, seen, watch } = await start();
  watch();
  await vi.waitFor(() => expect(seen).toEqual([['1 Pier Road']]));
  signOut();
  // The empty list comes from a timer of 0 ms, hence the wait.
  await vi.waitFor(() => expect(seen[1]).toEqual([]));
  await enter('noah@tavro.example');
  await firstValueFrom(service.createNavAddress(cabin));
  await firstValueFrom(service.getNavAddresses());
  expect(seen.at(-1)).toEqual(['9 Lake View']);
  signOut();
  await enter();
  // The first member gets a new book after the second sign-in, so this list is read afresh and
  // lacks the other person's address.
  expect(streets(await firstValueFrom(service.addresses$))).toEqual(['1 Pier Road']);
});

it('waits five seconds for a person, and emits the list of one who comes later', async () => {
  const { store, service, seen, watch } = await start();
  const { person } = store.snapshot();
  // The person goes before anything has subscribed. Had a watcher already seen one, the empty list
  // would come at once instead of after five seconds.
  store.personSubject.next(null);
  vi.useFakeTimers();
  watch();
  const read = firstValueFrom(service.getNavAddresses());
  const writes = [service.createNavAddress(cabin), service.updateNavAddress(cabin), service.deleteNavAddress('x')];
  // Subscribes to the writes before the clock moves, and takes their rejections so that none goes
  // unhandled.
  const refused = Promise.allSettled(writes.map((write) => firstValueFrom(write)));
  await vi.advanceTimersByTimeAsync(4900);
  expect(seen).toEqual([]);
  // 4900 ms is just short of the limit of 5000, and another 5100 leads well past it. A read then
  // gives an empty list, but a write fails, because nothing could be saved.
  await vi.advanceTimersByTimeAsync(5100);
  expect(seen).toEqual([[]]);
  expect(await read).toEqual({ data: [] });
  expect((await refused).map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected']);
  vi.useRealTimers();
  store.personSubject.next(person);
  await vi.waitFor(() => expect(seen).toEqual([[], ['1 Pier Road']]));
});

it('continues with an empty list when the first read fails, and reads again for the next subscriber', async () => {
  const { service, seen, watch, failNextRead } = await start();
  await failNextRead();
  watch();
  await vi.waitFor(() => expect(seen).toEqual([[]]));
  // The failed read left the book without a list, so this subscriber starts a new read. The first
  // watcher is still subscribed and gets the result too.
  expect(streets(await firstValueFrom(service.addresses$))).toEqual(['1 Pier Road']);
  expect(seen).toEqual([[], ['1 Pier Road']]);
});

it('counts a removal as done when only the list could not be read again', async () => {
  const { service, seen, watch, failNextRead } = await start();
  watch();
  await vi.waitFor(() => expect(seen).toHaveLength(1));
  const { data } = await firstValueFrom(service.getNavAddresses());
  // The removal goes to the address's own path, so this trouble hits the read that follows it. The
  // book then takes the address out of the list it already has.
  await failNextRead();
  expect(await firstValueFrom(service.deleteNavAddress(data![0]!.personAddressKey!))).toEqual({ data: [] });
  expect(seen).toEqual([['1 Pier Road'], []]);
});

describe('when an answer is lost', () => {
  it('counts a change as made if the list shows it', async () => {
    const { service, trouble } = await start();
    await trouble({ lost: true });
    await firstValueFrom(service.createNavAddress(cabin));
    const { data } = await firstValueFrom(service.getNavAddresses());
    const [, { personAddressKey: key = '' }] = data as [PersonAddress, PersonAddress];
    await trouble({ lost: true }, key);
    const moved = { ...cabin, personAddressKey: key, lineOne: '10 Lake View' };
    expect(streets((await firstValueFrom(service.updateNavAddress(moved))).data)).toEqual(['1 Pier Road', '10 Lake View']);
    await trouble({ lost: true }, key);
    expect(streets((await firstValueFrom(service.deleteNavAddress(key))).data)).toEqual(['1 Pier Road']);
    // Removed on another device.
    expect(streets((await firstValueFrom(service.deleteNavAddress(key))).data)).toEqual(['1 Pier Road']);
  });

  it('saves an address only once, even if the list can be read only later', async () => {
    const { service, trouble, failNextRead } = await start();
    await trouble({ lost: true });
    await failNextRead();
    // Neither the POST nor the read gave an answer, so the book stays unsure. The next create()
    // therefore reads first, finds the address and doesn't send it again.
    await expect(firstValueFrom(service.createNavAddress(cabin))).rejects.toThrow();
    await firstValueFrom(service.createNavAddress(cabin));
    expect(streets((await firstValueFrom(service.getNavAddresses())).data)).toEqual(['1 Pier Road', '9 Lake View']);
  });

  it('fails if the list shows that nothing has changed', async () => {
    const { service, trouble } = await start();
    const { data } = await firstValueFrom(service.getNavAddresses());
    const key = data![0]!.personAddressKey!;
    const writes = [() => service.updateNavAddress({ ...cabin, personAddressKey: key }), () => service.deleteNavAddress(key)];
    for (const write of writes) {
      // The list still has the old address under this key, so neither write can pass as made and
      // the failure reaches the caller.
      await trouble({ status: 503 }, key);
      await expect(firstValueFrom<unknown>(write())).rejects.toThrow();
    }
    expect(streets((await firstValueFrom(service.getNavAddresses())).data)).toEqual(['1 Pier Road']);
  });
});
