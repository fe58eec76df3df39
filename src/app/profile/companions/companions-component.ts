import type { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, switchMap, tap } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import { delivered } from '../../core/account/delivered';
import { UserService } from '../../core/account/user-service';
import { isOutcomeUnknown } from '../../core/api/failure';
import type { Profile } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { DialogService } from '../../ui/modal/dialog-service';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadState } from '../../ui/page/load-state';
import { savesOneByOne } from '../../ui/saving';
import { TrackClick } from '../../ui/track-click/track-click';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { EmptyList } from '../empty-list';
import { CompanionCard } from './companion-card';
import type { CompanionFormData } from './companion-form-modal';
import { CompanionFormModal } from './companion-form-modal';
import { changeOf, isSamePerson } from './companion-profile';
import type { CompanionEntry } from './companions-form';
import { UnableToMakeChangesCompanionModal } from './unable-to-make-changes-companion-modal';
import { UserGroup } from './user-group';

const MSG_COMPANION_SAVED = 'Companion Saved!';
const MSG_COMPANION_NOT_SAVED = 'Unsuccessfully saved companion. Try again later.';
const MSG_COMPANION_DELETED = 'Companion Removed!';
const MSG_DUPLICATE_ADD = 'A saved companion with this Tavry Rewards® account Number already exists.';
const MSG_SELF_ADD = "You can't add yourself as a saved companion.";

type OpenDialog = Pick<DialogRef, 'close'>;

/** The people with whom the traveller often flies. Their details can be filled into later bookings. */
@Component({
  selector: 'booking-mobile-companions, shared-companions-page-content',
  imports: [ButtonsPrimary, CompanionCard, EmptyList, LoadState, ProfileCard, TrackClick, UserGroup],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './companions-component.html',
})
export class CompanionsComponent {
  private readonly contacts = inject(ContactsService);
  private readonly users = inject(UserService);
  private readonly store = inject(StoreService);
  private readonly dialogs = inject(DialogService);
  private readonly refusal = failureMessage();

  protected readonly savedContacts = signal<readonly Profile[]>([]);
  protected readonly load = loadAtOnce(() => this.store.user$.pipe(switchMap(() => this.read())));
  protected readonly saving = savesOneByOne();
  protected readonly removing = savesOneByOne();
  /** True after a lost answer: the list is read again before the next change, because the last one may have been made. */
  private isUnsure = false;

  protected showCompanionFormModal(companionToEdit?: Profile) {
    const data: CompanionFormData = {
      savedContacts: this.savedContacts(),
      companionToEdit,
      isSubmitting: this.saving.isSaving,
      submit: (entry) =>
        companionToEdit ? this.updateSavedContact(companionToEdit, entry, dialog) : this.submitCreateContact(entry, dialog),
    };
    const dialog: OpenDialog = this.dialogs.open(CompanionFormModal, { data });
  }

  protected editCompanion(companion: Profile) {
    // A companion with an account of their own can only be changed there.
    if (companion.loyaltyNumber) this.dialogs.open(UnableToMakeChangesCompanionModal, { data: { companion } });
    else this.showCompanionFormModal(companion);
  }

  protected deleteSavedContact(id: string) {
    const delete$ = this.known().pipe(
      switchMap((list) =>
        list.some((each) => each.id === id)
          ? this.contacts.deleteSavedContact(id).pipe(delivered((data) => data.deleteSavedContact?.profiles))
          : of(list),
      ),
    );
    this.removing.run(this.noted(delete$), { saved: MSG_COMPANION_DELETED, timeout: null, done: (list) => this.take(list) });
  }

  private submitCreateContact({ profile, withLoyalty }: CompanionEntry, dialog: OpenDialog) {
    if (withLoyalty) this.createSavedContactByLoyalty(profile, dialog);
    else this.createSavedContact(profile, dialog);
  }

  private createSavedContact(profile: Partial<Profile>, dialog: OpenDialog) {
    const create$ = defer(() => (this.isUnsure ? this.read() : of([]))).pipe(
      map((list) => list.find((each) => isSamePerson(each, profile))),
      switchMap((added) =>
        added ? of(added) : this.contacts.createSavedContact(profile).pipe(delivered((data) => data.createProfileAndSavedContact?.profile)),
      ),
    );
    this.saving.run(this.noted(create$), {
      saved: MSG_COMPANION_SAVED,
      failed: MSG_COMPANION_NOT_SAVED,
      timeout: null,
      done: (companion) => this.put(companion, dialog),
    });
  }

  private createSavedContactByLoyalty(profile: Partial<Profile>, dialog: OpenDialog) {
    const { loyaltyNumber, firstName, lastName, gender, birthdate } = profile;
    const refusal = this.refusalOf(loyaltyNumber);
    this.refusal.close();
    if (refusal) return this.refusal.tell(refusal);
    const person = { loyaltyNumber, firstName, lastName, gender, birthdate };
    const link$ = this.contacts
      .createSavedContactByLoyaltyNumber(person)
      .pipe(delivered((data) => data.createSavedContactByLoyalty?.profile));
    this.saving.run(this.noted(link$), {
      saved: MSG_COMPANION_SAVED,
      timeout: null,
      done: (found) => {
        const isListed = this.savedContacts().some(({ userId }) => userId && userId === found.userId);
        // The answer has the person's details, but not the number that found them.
        if (isListed) dialog.close();
        else this.put({ ...person, ...found }, dialog);
      },
    });
  }

  private refusalOf(loyaltyNumber: string | null | undefined) {
    if (this.savedContacts().some((each) => each.loyaltyNumber === loyaltyNumber)) return MSG_DUPLICATE_ADD;
    return this.store.snapshot().user?.customerProgramNumber === loyaltyNumber ? MSG_SELF_ADD : null;
  }

  private updateSavedContact(companion: Profile, { profile }: CompanionEntry, dialog: OpenDialog) {
    const update$ = this.known().pipe(
      map((list) => list.find(({ id }) => id === companion.id) ?? companion),
      switchMap((stored) => this.users.updateProfile(changeOf(stored, profile))),
      delivered((data) => data.updateProfile?.profile),
    );
    this.saving.run(this.noted(update$), {
      saved: MSG_COMPANION_SAVED,
      failed: MSG_COMPANION_NOT_SAVED,
      timeout: null,
      done: (changed) => {
        this.take(this.savedContacts().map((each) => (each.id === changed.id ? changed : each)));
        dialog.close();
      },
    });
  }

  private known(): Observable<readonly Profile[]> {
    return defer(() => (this.isUnsure ? this.read() : of(this.savedContacts())));
  }

  private read(): Observable<readonly Profile[]> {
    return this.contacts.getAllSavedContacts().pipe(
      delivered((data) => data.savedContacts?.companions),
      tap((list) => this.savedContacts.set(list)),
    );
  }

  private noted<T>(write: Observable<T>) {
    return write.pipe(
      tap({
        next: () => (this.isUnsure = false),
        error: (failure) => (this.isUnsure ||= isOutcomeUnknown(failure)),
      }),
    );
  }

  private put(companion: Profile, dialog: OpenDialog) {
    this.take([...this.savedContacts().filter(({ id }) => id !== companion.id), companion]);
    dialog.close();
  }

  /** Also notifies the other parts of the app that show companions. */
  private take(list: readonly Profile[]) {
    this.savedContacts.set(list);
    this.store.savedContactsUpdatedSubject.next();
  }
}
