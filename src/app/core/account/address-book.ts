import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, concat, defer, EMPTY, filter, map, of, share, switchMap, tap } from 'rxjs';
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
    return this.navApi.post(this.path, toRequest(address));
  }

  update(address: PersonAddress): Observable<AddressesReply> {
    const { personAddressKey = '' } = address;
    const request = toRequest(address);
    return this.change(this.navApi.put(this.pathOf(personAddressKey), request), (list) =>
      list.map((each) => (each.personAddressKey === personAddressKey ? { ...each, ...request } : each)),
    );
  }

  delete(personAddressKey: string): Observable<AddressesReply> {
    return this.change(this.navApi.delete(this.pathOf(personAddressKey)), (list) =>
      list.filter((each) => each.personAddressKey !== personAddressKey),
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
