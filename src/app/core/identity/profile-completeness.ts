import type { AbstractControl } from '@angular/forms';
import type { JwtPayload } from 'jwt-decode';
import { jwtDecode } from 'jwt-decode';
import type { Observable } from 'rxjs';
import { combineLatest, map } from 'rxjs';
import { GENERATED_EMAILS } from '../config/generated-emails';
import { SharedLinks } from '../config/shared-links';
import type { ProfileEmail, User } from '../model/account';
import { EmailType } from '../model/booking/booking-codes';
import { containsEmojiValidator } from '../model/forms/name-rules';
import { ageOn, dayOf } from '../model/time/calendar-day';
import type { StoreService } from '../state/store-service';

/** Whether the traveller must complete the profile before continuing. The token contains the provider they signed in with. */
export function shouldShowUserInfoModal({ profile, personalInfoVerified }: User, token: string | null, url?: string): boolean {
  if (url && isExcludedPath(url)) return false;
  const isSocial = /google|apple|facebook/.test(subjectOf(token));
  return (
    [profile.firstName, profile.lastName].some(isUnusableName) ||
    needEmail(profile.emails) ||
    !profile.birthdate ||
    !profile.gender ||
    (isSocial && !personalInfoVerified)
  );
}

/**
 * The signed-in member, and null until their profile is complete. For pages that remember the member's data: a new member may still be
 * entering it in the dialog above the page.
 */
export const completeMember = ({ userNullable$, auth0Token$ }: StoreService): Observable<User | null> =>
  combineLatest([userNullable$, auth0Token$]).pipe(map(([user, token]) => (user && !shouldShowUserInfoModal(user, token) ? user : null)));

/** Whether a parent or guardian must agree to somebody's account. Uses the UTC date, so that it is the same day for everybody. */
export const needsGuardian = (birthdate: string) => ageOn(dayOf(new Date().toISOString()), dayOf(birthdate)) < 13;

/** Whether the traveller is under 13 and has no parent's or guardian's consent to the account. */
export function shouldShowGuardianConsentModal({ profile, guardianConsent }: User, url?: string): boolean {
  if (!profile.birthdate || guardianConsent?.consent || (url && isExcludedPath(url))) return false;
  return needsGuardian(profile.birthdate);
}

/** The dialog that the traveller must complete before continuing, or null if nothing is missing or nobody is signed in. */
export function accountDialogFor(user: User | null, token: string | null): 'userInfoModal' | 'guardianConsentModal' | null {
  if (!user) return null;
  if (shouldShowUserInfoModal(user, token)) return 'userInfoModal';
  return shouldShowGuardianConsentModal(user) ? 'guardianConsentModal' : null;
}

/** Whether the airline has no e-mail address that reaches the traveller. */
export function needEmail(emails: readonly ProfileEmail[] | null | undefined): boolean {
  const personal = emails?.find(({ emailType }) => emailType === EmailType.Personal);
  return !personal?.address || isGeneratedEmail(personal);
}

export const isGeneratedEmail = ({ address }: ProfileEmail) => GENERATED_EMAILS.some((part) => address?.includes(part));

/** Don't interrupt travellers while they are reading the terms or completing a login. */
const isExcludedPath = (url: string) =>
  url.includes(SharedLinks.TermsOfUseLink) || ['/home', 'code=', 'state='].every((part) => url.includes(part));

const isUnusableName = (name: string | null | undefined) => !name?.trim() || !!containsEmojiValidator({ value: name } as AbstractControl);

function subjectOf(token: string | null) {
  return (token && jwtDecode<JwtPayload>(token).sub) || '';
}
