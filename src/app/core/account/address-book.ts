import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, concat, defer, EMPTY, filter, map, of, share, switchMap, tap } from 'rxjs';
import { isOutcomeUnknown } from '../api/failure';
import type { NavApiService } from '../api/nav-api-service';
import type { PersonAddress } from '../model/account';
import { AddressTypeCode } from '../model/account';

export interface AddressesReply {
  data?: PersonAddress[] | null;
}

/** The saved addresses of one person. Each person gets their own address book, so that a late reply can't reach the wrong one. */
export class AddressBook {
  /** Null until the list has been read. */
  private readonly listSubject = new BehaviorSubject<PersonAddress[] | null>(null);
  private readonly path: string;
  /** True after a lost answer: the address may still be saved, so the list is read before another one is sent. */
  private isUnsure = false;

  constructor(
    private readonly navApi: NavApiService,
    personKey: string,
  ) {
    this.path = `nsk/v1/persons/${encodeURIComponent(personKey)}/addresses`;
  }

  /** One read for all subscribers that wait for it together. If it fails they get an empty list, and the next subscriber reads again. */
  private readonly firstRead$ = defer(() => this.read()).pipe(
    map(({ data }) => data ?? []),
    catchError(() => of([])),
    share(),
  );

  readonly addresses$: Observable<PersonAddress[]> = concat(
    defer(() => (this.listSubject.value ? EMPTY : this.firstRead$)),
    this.listSubject.pipe(filter((list) => list !== null)),
  );

  read(): Observable<AddressesReply> {
    return this.navApi.get<AddressesReply>(this.path).pipe(tap(({ data }) => this.listSubject.next(data ?? [])));
  }

  create(address: PersonAddress): Observable<unknown> {
    const isSaved = (list: PersonAddress[]) => list.some((each) => isSameAddress(each, address));
    const create$ = this.navApi.post(this.path, toRequest(address)).pipe(
      catchError((failure: unknown) => {
        if (!isOutcomeUnknown(failure)) throw failure;
        this.isUnsure = true;
        return this.readOutcome(failure, isSaved);
      }),
    );
    // A list that seems to have the address already may be out of date.
    const isDoubtful = () => this.isUnsure || isSaved(this.listSubject.value ?? []);
    return defer(() => (isDoubtful() ? this.read() : of({ data: [] }))).pipe(
      switchMap((reply) => (isSaved(reply.data ?? []) ? of(reply) : create$)),
      tap(() => (this.isUnsure = false)),
    );
  }

  update(address: PersonAddress): Observable<AddressesReply> {
    const { personAddressKey = '' } = address;
    const request = toRequest(address);
    const isSaved = (list: PersonAddress[]) =>
      list.some((each) => each.personAddressKey === personAddressKey && isSameAddress(each, address));
    const update$ = this.navApi.put(this.pathOf(personAddressKey), request).pipe(
      catchError((failure: unknown) => {
        if (!isOutcomeUnknown(failure)) throw failure;
        return this.readOutcome(failure, isSaved);
      }),
    );
    return this.change(update$, (list) =>
      list.map((each) => (each.personAddressKey === personAddressKey ? { ...each, ...request } : each)),
    );
  }

  delete(personAddressKey: string): Observable<AddressesReply> {
    const without = (list: PersonAddress[]) => list.filter((each) => each.personAddressKey !== personAddressKey);
    const delete$ = this.navApi.delete(this.pathOf(personAddressKey)).pipe(
      // The airline also refuses to remove an address that is already gone.
      catchError((failure: unknown) => this.readOutcome(failure, (list) => without(list).length === list.length)),
    );
    return this.change(delete$, without);
  }

  /** Reads the list after a failure. If it shows that the change was made after all, the change is a success. */
  private readOutcome(failure: unknown, isMade: (list: PersonAddress[]) => boolean): Observable<AddressesReply> {
    return this.read().pipe(
      catchError(() => of(null)),
      map((reply) => {
        if (!reply || !isMade(reply.data ?? [])) throw failure;
        return reply;
      }),
    );
  }

  /** A change that was saved is a success even if the list can't be read again. In that case the list is changed here. */
  private change(write: Observable<unknown>, change: (list: PersonAddress[]) => PersonAddress[]): Observable<AddressesReply> {
    return write.pipe(
      switchMap(() => this.read().pipe(catchError(() => of({ data: change(this.listSubject.value ?? []) })))),
      tap(({ data }) => this.listSubject.value && this.listSubject.next(data ?? [])),
    );
  }

  private pathOf(personAddressKey: string) {
    return `${this.path}/${encodeURIComponent(personAddressKey)}`;
  }
}

const compared = ['countryCode', 'lineOne', 'lineTwo', 'city', 'postalCode'] as const;

/** Ignores the case of the region's code, because only some records have it in capitals. */
export const isSameAddress = (one: PersonAddress, other: PersonAddress) =>
  compared.every((part) => (one[part] ?? '') === (other[part] ?? '')) &&
  (one.provinceState ?? '').toLowerCase() === (other.provinceState ?? '').toLowerCase();

/** The app saves every address as a contact address, never as the default. */
const toRequest = ({ lineOne, lineTwo, lineThree, countryCode, provinceState, city, postalCode }: PersonAddress): PersonAddress => ({
  default: false,
  lineOne,
  lineTwo,
  lineThree,
  countryCode,
  provinceState,
  city,
  postalCode,
  addressTypeCode: AddressTypeCode.Contact,
});
