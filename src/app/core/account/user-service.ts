/*
 * Sends profile, preference, address and social-media requests to the user service through two
 * private helpers that fix the service name and the reply type. The constructor copies the user,
 * the token and the login's email from the store into fields, and the account merge and the
 * password reset read those copies. Only a profile update writes to the store, and only on
 * request. The password reset bypasses the API service and posts directly to the identity
 * provider. Methods built with `defer` read their input at subscription, so a repeated
 * subscription picks up the current values.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer } from 'rxjs';
import type { GraphqlOptions } from '../api/vexa-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { KVQ_CONFIG } from '../config/config-tokens';
import type { CommunicationPreferences, CommunicationWishes, Profile, ProfileAddress, SocialMedia, User } from '../model/account';
import { StoreService } from '../state/store-service';
import { profileToProfileAttributes } from './profile-attributes';
import type { UserServiceReply } from './user-documents';
import * as documents from './user-documents';
import { writeWhileSignedIn } from './write-while-signed-in';

/**
 * Both fields have the type string, so the other documents fit this type too. Declaring
 * `UPDATE_PROFILE` with `as const` would narrow it to that one document.
 */
type UserDocument = typeof documents.UPDATE_PROFILE;

export interface GuardianConsent {
  consent: boolean;
  /** The guardian's own email address. */
  email?: string;
}

/** Changes the signed-in traveller's profile and preferences. Replies and failures are passed on to the caller unchanged. */
@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly api = inject(VexaApiService);
  private readonly http = inject(HttpClient);
  private readonly store = inject(StoreService);
  private readonly auth0Config = inject(KVQ_CONFIG).auth0Config;

  /**
   * Whether anyone has signed in since the app started. Like `loggedInUser`, it survives a sign-out: read the store to find out who is
   * signed in now.
   */
  isLoggedIn = false;
  loggedInUser?: User;
  auth0Token: string | null = null;
  authEmail = '';

  constructor() {
    // Every emission sets the flag, so the user stream must not emit for a sign-out. The
    // subscriptions are never ended, because a service provided in root lives as long as the app.
    this.store.user$.subscribe((user) => {
      this.isLoggedIn = true;
      this.loggedInUser = user;
    });
    this.store.auth0Token$.subscribe((token) => (this.auth0Token = token));
    // Missing claims clear the address, unlike `loggedInUser`, which keeps its last value.
    this.store.userProfile$.subscribe((claims) => (this.authEmail = claims?.email ?? ''));
  }

  /** Changes a profile, the traveller's own or a companion's. `updateStore` also updates the user in the store. */
  updateProfile(profile: Partial<Profile>, updateStore = false, guardianConsent?: GuardianConsent | null) {
    return defer(() => {
      // An empty account email becomes undefined and so drops out of the JSON. Without a
      // guardian's consent the spread adds no key at all, but an object with `consent: false` is
      // still sent.
      const input = {
        profile: profileToProfileAttributes(profile),
        accountEmail: this.store.snapshot().userProfile?.email || undefined,
        ...(guardianConsent && { guardianConsent }),
      };
      return this.mutate<'updateProfile', { profile?: Profile | null }>(documents.UPDATE_PROFILE, { input }).pipe(
        writeWhileSignedIn(this.store, ({ data, error }) => {
          // Reads the user when the reply arrives, not when the request is sent, so other changes
          // made to the user in the meantime are kept.
          const { user } = this.store.snapshot();
          const changed = data?.updateProfile?.profile;
          // The reply replaces the stored profile as a whole. For a companion's profile
          // `updateStore` must therefore stay false, or the companion would take the place of the
          // traveller's own profile.
          if (updateStore && user && changed && !error) this.store.userSubject.next({ ...user, profile: changed });
        }),
      );
    });
  }

  verifyPersonalInfo() {
    return this.mutate<'verifyPersonalInfo'>(documents.VERIFY_PERSONAL_INFO, { input: {} });
  }

  getPreferences() {
    return this.query<'communicationPreferences', { preferences?: CommunicationPreferences | null }>(documents.COMMUNICATION_PREFERENCES);
  }

  /**
   * The variables are typed merely as an object, so the compiler would not notice a key other than
   * the document's `preferencesInput`.
   */
  updatePreferences(preferences: CommunicationWishes) {
    return this.mutate<'updateCommunicationPreferences', { preferences?: CommunicationPreferences | null }>(
      documents.UPDATE_COMMUNICATION_PREFERENCES,
      { preferencesInput: { preferences } },
    );
  }

  /** Merges the loyalty account that came with a credit card into the traveller's own. The caller shows every refusal. */
  linkCardAccount(memberIdFrom: string) {
    // The member number is read at subscription. Before any sign-in it is undefined, and the
    // request then goes out without `memberIdTo`.
    return defer(() => {
      const input = { memberIdFrom, memberIdTo: this.loggedInUser?.customerProgramNumber };
      return this.mutate<'mergeLoyaltyAccount'>(documents.MERGE_LOYALTY_ACCOUNT, { input }, { hasOwnWords: true });
    });
  }

  /** Asks the identity provider to email a link for choosing a new password. Emits the provider's message. */
  resetPassword(): Observable<string> {
    return defer(() => {
      const { domain, clientId, connection } = this.auth0Config;
      // A bare host name gets https in front, while a domain that already starts with http: or
      // https: is used as it stands.
      const origin = /^https?:/.test(domain) ? domain : `https://${domain}`;
      const headers = { 'Content-Type': 'application/json', Accept: 'text/html, application/xhtml+xml, */*' };
      const body = { clientId, email: this.authEmail, connection };
      // The provider answers with a plain sentence. With the default response type, `HttpClient`
      // would try to parse it as JSON and fail.
      return this.http.post(`${origin}/dbconnections/change_password`, body, { headers, responseType: 'text' });
    });
  }

  getSocialMedia() {
    return this.query<'socialMedia', { socialMedia?: SocialMedia[] | null }>(documents.SOCIAL_MEDIA);
  }

  getSocialMediaPlatforms() {
    return this.query<'socialMediaPlatforms', { socialMediaPlatforms?: SocialMedia['socialMediaPlatform'][] | null }>(
      documents.SOCIAL_MEDIA_PLATFORMS,
    );
  }

  createSocialMedia(username: string, socialMediaPlatformId: string) {
    return this.mutate<'createSocialMedia', { socialMedia?: SocialMedia | null }>(documents.CREATE_SOCIAL_MEDIA, {
      input: { socialMedia: { username, socialMediaPlatformId } },
    });
  }

  deleteSocialMedia(id: string) {
    return this.mutate<'deleteSocialMedia', { socialMedia?: SocialMedia | null }>(documents.DELETE_SOCIAL_MEDIA, { input: { id } });
  }

  /**
   * The address goes out as given, without the postal-code filter that `updateProfile` applies to
   * its addresses. The store isn't changed, so a caller that shows the list has to update it from
   * the reply.
   */
  createAddress(address: ProfileAddress) {
    return this.mutate<'createAddress', { address?: ProfileAddress | null }>(documents.CREATE_ADDRESS, { input: { address } });
  }

  updateAddress(address: ProfileAddress) {
    return this.mutate<'updateAddress', { address?: ProfileAddress | null }>(documents.UPDATE_ADDRESS, { input: { address } });
  }

  deleteAddress(id: string) {
    return this.mutate<'deleteAddress', { address?: ProfileAddress | null }>(documents.DELETE_ADDRESS, { input: { id } });
  }

  getAddresses() {
    return this.query<'addresses', { addresses?: ProfileAddress[] | null }>(documents.ADDRESSES);
  }

  /**
   * `Field` is chosen by the calling method and isn't checked against the document; with a wrong
   * name the code would compile, but the field would be undefined at run time.
   */
  private query<Field extends string, Content = object>(document: UserDocument): Observable<UserServiceReply<Field, Content>> {
    return this.api.graphQuery(document, VexaServiceName.UserService);
  }

  private mutate<Field extends string, Content = object>(
    document: UserDocument,
    variables: object,
    options?: GraphqlOptions,
  ): Observable<UserServiceReply<Field, Content>> {
    // Copies the document before adding the variables, so the shared constant stays the same for
    // the next call.
    return this.api.graphMutation({ ...document, variables }, VexaServiceName.UserService, options);
  }
}
