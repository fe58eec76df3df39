import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, switchMap, tap } from 'rxjs';
import { delivered } from '../../core/account/delivered';
import { OwnProfileService } from '../../core/account/own-profile-service';
import { mobilePhone, personalEmail, travelerNumber } from '../../core/account/profile-entries';
import type { GuardianConsent } from '../../core/account/user-service';
import { UserService } from '../../core/account/user-service';
import type { AccountSetup } from '../../core/analytics/google-analytics-send-service';
import { needsGuardian } from '../../core/identity/profile-completeness';
import type { CommunicationWishes, Profile, User } from '../../core/model/account';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { PersonFields } from '../../core/model/forms/person-fields';
import { isoDate } from '../../core/model/forms/typed-date';
import { typedName } from '../../core/model/forms/typed-name';
import { ageOn, dayOf } from '../../core/model/time/calendar-day';
import { StoreService } from '../../core/state/store-service';
import type { OptIns } from '../opt-ins/opt-in-rules';

export interface SetupFields extends PersonFields, OptIns {
  parentGuardianConfirm: boolean;
}

/** Takes today's date in UTC, so that the age is the same wherever the traveller is. */
export const ageToday = (birthdate: string) => ageOn(dayOf(new Date().toISOString()), dayOf(birthdate));

/** The messages that a new member wants to receive. Includes marketing texts only if the app asks about them. */
export function setupWishes(fields: SetupFields, asksForSmsMarketing: boolean): CommunicationWishes {
  const isUnder18 = ageToday(fields.dateOfBirth) < 18;
  const hasPhone = !!digitsOf(fields.phoneNumber.nationalNumber);
  return {
    smsOperations: hasPhone && fields.smsOperations,
    emailOperations: true,
    emailMarketing: !isUnder18 && fields.emailMarketing,
    ...(asksForSmsMarketing && { smsMarketing: !isUnder18 && hasPhone && fields.smsMarketing }),
  };
}

/** The analytics report of a completed account, without anything that could identify the member. */
export function setupReport(fields: SetupFields, wishes: CommunicationWishes): AccountSetup {
  const age = ageToday(fields.dateOfBirth);
  return {
    phone_added: !!fields.phoneNumber.nationalNumber,
    ktn_added: !!fields.knownTravelerNumber,
    age_range: age < 13 ? '0to13' : age < 18 ? '13to18' : 'over18',
    sms_optin: fields.smsOperations,
    email_optin: !!wishes.emailMarketing,
    ...('smsMarketing' in wishes && { sms_marketing_optin: !!wishes.smsMarketing }),
  };
}

/** Completes an account, and saves a guardian's consent for a child. */
@Injectable({ providedIn: 'root' })
export class AccountSetupService {
  private readonly users = inject(UserService);
  private readonly ownProfile = inject(OwnProfileService);
  private readonly store = inject(StoreService);

  /**
   * Saves the profile, then verifies it, then saves the message settings. `stored` is the profile that an earlier try has saved: the store
   * only gets it once it is verified, and its entries must not be added twice.
   */
  complete(fields: SetupFields, wishes: CommunicationWishes, stored: Profile | undefined, keep: (profile: Profile) => void) {
    return defer(() => {
      const isChild = needsGuardian(fields.dateOfBirth);
      const guardianConsent: GuardianConsent | null = isChild ? { consent: fields.parentGuardianConfirm } : null;
      const { id: userId } = this.store.snapshot().user ?? {};
      return this.ownProfile
        .change((known) => profileOf(fields, known), { updateStore: false, stored, guardianConsent })
        .pipe(
          tap(keep),
          switchMap((profile) =>
            this.users.verifyPersonalInfo().pipe(
              delivered((data) => data.verifyPersonalInfo),
              tap(() =>
                this.replaceUser(userId, { profile, personalInfoVerified: true, ...(isChild && consentOf(guardianConsent, userId)) }),
              ),
            ),
          ),
          switchMap(() => this.users.updatePreferences(wishes)),
        );
    });
  }

  consent(guardianConsent: GuardianConsent): Observable<Profile> {
    return defer(() => {
      const { id: userId } = this.store.snapshot().user ?? {};
      const describe = ({ loyaltyNumber, ...profile }: Profile) => profile;
      return this.ownProfile
        .change(describe, { updateStore: false, guardianConsent })
        .pipe(tap((profile) => this.replaceUser(userId, { profile, ...consentOf(guardianConsent, userId) })));
    });
  }

  /** Does nothing if somebody else has signed in in the meantime. */
  private replaceUser(userId: string | undefined, change: Partial<User>) {
    const { user } = this.store.snapshot();
    if (user && user.id === userId) this.store.userSubject.next({ ...user, ...change });
  }
}

const consentOf = (given: GuardianConsent | null, userId: string | undefined): Partial<User> => ({
  guardianConsent: { consent: given?.consent, userId },
});

function profileOf(fields: SetupFields, stored: Profile): Partial<Profile> {
  const { firstName, middleName, lastName, gender, dateOfBirth, email, phoneNumber, knownTravelerNumber } = fields;
  return {
    firstName: typedName(firstName),
    middleName: typedName(middleName),
    lastName: typedName(lastName),
    gender,
    birthdate: isoDate(dateOfBirth),
    emails: [personalEmail(stored, email)],
    phoneNumbers: [{ ...mobilePhone(stored, phoneNumber), registering: true }],
    // An empty field leaves the stored documents as they are.
    travelDocuments: knownTravelerNumber.trim() ? [travelerNumber(stored, knownTravelerNumber)] : [],
  };
}
