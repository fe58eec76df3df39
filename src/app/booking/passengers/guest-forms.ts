import { computed, inject, Injectable, signal } from '@angular/core';
import type { ValidatorFn } from '@angular/forms';
import { FormGroup } from '@angular/forms';
import { getTransformedPassengers } from '../../core/guests/companions';
import { keepTickedCompanions } from '../../core/guests/ticked-companions';
import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { markError } from '../../core/model/forms/field-rule';
import { personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { noUnaccompaniedMinors } from '../../core/model/forms/unaccompanied-minors-rule';
import { StoreService } from '../../core/state/store-service';
import { SpecialAssistanceService } from '../assistance/special-assistance-service';
import type { BookingContact } from './add-pax-entries';
import { isEditing } from './add-pax-entries';
import type { PageCompanion } from './companion-choice';
import { companionOf, getPageCompanions, pickCompanion, travelDatesOf } from './companion-choice';
import { getContactsToShow, getDefaultContactId } from './contact-form/contact-choice';
import type { ContactGroup } from './contact-form/contact-controls';
import { createContactControls, EMPTY_CONTACT } from './contact-form/contact-controls';
import type { GuestDrafts } from './guest-drafts';
import { assistanceByGuest, dropGuestChanges, keepGuestDrafts, readGuestDrafts, rememberSavedGuests } from './guest-drafts';
import { TYPED_BY_HAND } from './guest-form';
import { placeGuests } from './guest-places';
import { companionToForm, draftedCompanions, startGuests, typedByHand } from './guest-start';
import type { GuestsEntry } from './guests-load';
import { Guest } from './passenger-form/guest';

/** The forms of one visit, and the only place that knows which companion takes which guest's place and who the contact is. */
@Injectable()
export class GuestForms {
  private readonly store = inject(StoreService);
  private readonly assistance = inject(SpecialAssistanceService);

  private drafts: GuestDrafts = { guests: [], contact: null, primaryContact: null };
  private memberId: string | undefined;

  /** The form of the whole page; null while it loads. */
  readonly parentForm = signal<FormGroup | null>(null);
  readonly guests = signal<readonly Guest[]>([]);
  readonly contactForm = signal<ContactGroup | null>(null);
  readonly booking = signal<Booking | null>(null);
  readonly companions = signal<readonly PageCompanion[]>([]);
  readonly contacts = computed(() => {
    const booking = this.booking();
    return booking ? getContactsToShow(this.companions(), this.memberId, booking) : [];
  });
  /** A companion's id, or `TYPED_BY_HAND`. */
  readonly selectedContactId = signal('');
  /** A traveller who pays with points is signed in, so they are the contact. */
  readonly hidesContact = computed(
    () => (this.booking()?.breakdown?.pointsBalanceDue ?? 0) > 0 && this.companions().some(({ id }) => id === this.memberId),
  );

  /** Ends a visit. The next one starts from the drafts in this tab. */
  clear() {
    this.parentForm.set(null);
    this.guests.set([]);
    this.contactForm.set(null);
  }

  /** Fills the forms. Companions that load later are added without changing anything the traveller has touched. */
  take({ booking, user, contacts, chosen }: GuestsEntry) {
    const known = this.guests();
    if (!known.length) {
      const drafts = readGuestDrafts();
      this.drafts = { ...drafts, guests: placeGuests(booking, drafts.guests, chosen) };
    }
    this.memberId = user?.profile.id;
    this.booking.set(booking);
    const drafts = this.guestDrafts(booking);
    const people = getPageCompanions(user, contacts ?? this.rememberedContacts(chosen, drafts), booking);
    const assigned = getTransformedPassengers(booking, chosen, this.memberId).reduce<readonly PageCompanion[]>(
      (all, { profileId }, passengerIndex) => (profileId ? pickCompanion(all, { passengerIndex, companionId: profileId }) : all),
      people,
    );
    const { companions, forms } = startGuests(booking, assigned, this.memberId, drafts);
    this.companions.set(companions);
    if (known.length) known.filter(({ group }) => !group.dirty).forEach((guest) => guest.fill(forms[guest.passengerIndex]!));
    else this.build(booking, forms);
    this.startContact();
    this.settle();
  }

  /** Assigns another person to a guest, and clears the assistance requested for the previous one. */
  companionSelected(guest: Guest, companionId: string) {
    const { passengerIndex, passenger } = guest;
    const former = companionOf(this.companions(), passengerIndex)?.id ?? TYPED_BY_HAND;
    if (companionId === former) return;
    this.assistance.removeAllSpecialAssistanceSsrs(passenger.passengerKey);
    const companions = pickCompanion(this.companions(), { passengerIndex, companionId });
    this.companions.set(companions);
    const companion = companionOf(companions, passengerIndex);
    guest.fill({ ...guest.value, ...(companion ? companionToForm(companion) : typedByHand()) });
    this.settle();
  }

  get contact(): BookingContact {
    const companion = this.find(this.selectedContactId()) ?? (this.hidesContact() ? this.find(this.memberId) : undefined);
    return companion ? { companion } : { typed: this.contactForm()?.getRawValue() ?? EMPTY_CONTACT };
  }

  /** The assistance requested so far, by guest. */
  get keptAssistance() {
    const booking = this.booking();
    return booking ? assistanceByGuest(this.drafts.guests, booking) : {};
  }

  /** Saves the drafts for a reload, a later visit or other flights. */
  keep() {
    // When the booking is gone, so are its drafts.
    if (!this.store.snapshot().booking || !this.guests().length) return;
    rememberSavedGuests();
    const primaryContact = this.find(this.selectedContactId()) ?? null;
    keepGuestDrafts({
      guests: this.guests().map(({ value, passenger, passengerIndex }) => {
        const companion = companionOf(this.companions(), passengerIndex);
        return {
          ...value,
          assistance: this.assistance.ssrsToSave()[passenger.passengerKey] ?? this.drafts.guests[passengerIndex]?.assistance,
          companion: companion && personToForm(personOfProfile(companion)),
          isChild: passenger.passengerTypeCode === PAXTypes.CHD,
          hasInfant: !!passenger.infant,
        };
      }),
      contact: primaryContact ? null : (this.contactForm()?.getRawValue() ?? null),
      primaryContact,
    });
    // The search ticks them, and the pages before this one show their names.
    keepTickedCompanions(this.companions().filter(({ selectedPassengerIndex }) => selectedPassengerIndex !== -1));
  }

  /** Returns to the guests who will be sold. If none have been saved yet, what was typed stays. */
  dropChanges() {
    const { booking } = this.store.snapshot();
    if (!booking || !isEditing(booking)) return;
    // When the page is destroyed, its forms report a last change, which would be kept.
    this.clear();
    dropGuestChanges();
  }

  private find(wanted: string | undefined) {
    return this.companions().find(({ id }) => id === wanted);
  }

  /** The people chosen earlier, who must stay even while the saved contacts aren't known. */
  private rememberedContacts(chosen: GuestsEntry['chosen'], drafts: ReturnType<GuestForms['guestDrafts']>) {
    const { primaryContact } = this.drafts;
    return [...(chosen ?? []), ...(primaryContact ? [primaryContact] : []), ...draftedCompanions(drafts)];
  }

  /** Values the traveller has touched are newer than the drafts. */
  private guestDrafts({ passengers }: Booking) {
    const known = this.guests();
    return passengers.map((_, i) => (known[i]?.group.dirty ? known[i].value : (this.drafts.guests[i] ?? null)));
  }

  private build(booking: Booking, forms: ReturnType<typeof startGuests>['forms']) {
    const guests = booking.passengers.map(({ value }, i) => new Guest(i, value, forms[i]!, booking));
    const contact = createContactControls(this.drafts.contact ?? EMPTY_CONTACT);
    const parentForm = new FormGroup<Record<string, FormGroup>>({});
    for (const { passengerIndex, group } of guests) parentForm.addControl(`passenger${passengerIndex}`, group);
    if (!this.hidesContact()) parentForm.addControl('contactForm', contact);
    parentForm.addValidators(this.minorsRule(parentForm, guests, booking));
    parentForm.updateValueAndValidity();

    for (const guest of guests) {
      const { companionId, saveContact, dateOfBirth } = guest.group.controls;
      companionId.valueChanges.subscribe((id) => this.companionSelected(guest, id));
      saveContact.valueChanges.subscribe(() => {
        this.settle();
        dateOfBirth.updateValueAndValidity();
      });
    }
    contact.controls.contactId.valueChanges.subscribe((id) => {
      this.selectedContactId.set(id);
      this.settle();
    });
    parentForm.valueChanges.subscribe(() => {
      if (parentForm.dirty) this.keep();
    });
    this.guests.set(guests);
    this.contactForm.set(contact);
    this.parentForm.set(parentForm);
  }

  /** A birthday from an account can't be edited, so the error appears on the guest's companion choice instead. */
  private minorsRule(parentForm: FormGroup, guests: readonly Guest[], booking: Booking): ValidatorFn {
    const judge = noUnaccompaniedMinors(travelDatesOf(booking).startDate, parentForm, booking);
    return (form) => {
      const errors = judge(form);
      for (const { group } of guests)
        markError(group.controls.companionId, 'unaccompaniedMinor', !!errors && group.controls.dateOfBirth.disabled);
      return errors;
    };
  }

  private startContact() {
    const form = this.contactForm();
    if (!form || form.dirty) return;
    const kept = this.drafts.contact ? TYPED_BY_HAND : this.drafts.primaryContact?.id;
    const isOffered = kept === TYPED_BY_HAND || this.contacts().some(({ id }) => id === kept);
    form.controls.contactId.setValue(isOffered && kept ? kept : getDefaultContactId(this.contacts(), this.memberId));
  }

  private settle() {
    for (const guest of this.guests()) {
      const id = companionOf(this.companions(), guest.passengerIndex)?.id;
      guest.settle(!!id && id === this.selectedContactId());
    }
  }
}
