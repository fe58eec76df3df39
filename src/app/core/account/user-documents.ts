/*
 * Holds the GraphQL texts for profiles, preferences, companions, consent, addresses and social
 * media, and the reply type for their answers. `UserService` hands a constant from here to the API
 * service and adds variables for a mutation. A document that spreads a named fragment must also
 * append the text that defines it, exactly once, because GraphQL rejects both unknown and
 * duplicate fragment names. Except for the guest consent query, the documents select the error
 * fields next to the content, so a refusal can arrive inside the requested field.
 */
import type { GraphqlResult } from '../api/graphql-client';
import { ADDRESS_FRAGMENT, PROFILE_FRAGMENT, SOCIAL_MEDIA_FRAGMENT, SOCIAL_MEDIA_PLATFORM_FRAGMENT } from './profile-fragment';

// Documents for the user service. `operationName` is the last part of the URL; the name in the document may be different.

const OUTCOME = 'errorCode errorMessage';

/** An answer of the user service: the requested field, with its content or an error. */
export type UserServiceReply<Field extends string, Content = object> = GraphqlResult<
  Partial<Record<Field, (Content & { errorCode?: string | null; errorMessage?: string | null }) | null>>
>;

/**
 * Asks for the whole profile because `UserService` can put the reply into the store in place of
 * the old profile. A field removed from the fragment would disappear from the stored user after
 * such an update.
 */
export const UPDATE_PROFILE = {
  operationName: 'updateProfile',
  query: `
    mutation updateProfile($input: UpdateProfileInput!) { updateProfile(input: $input) { profile { ...profile } ${OUTCOME} } }
    ${PROFILE_FRAGMENT}`,
};

/**
 * Selects nothing except the outcome, so an `errorCode` of null is what shows success. The input
 * is mandatory although `UserService` has nothing to put in it, which is why it passes an empty
 * object.
 */
export const VERIFY_PERSONAL_INFO = {
  operationName: 'verifyPersonalInfo',
  query: `mutation verifyPersonalInfo($input: VerifyPersonalInfoInput!) { verifyPersonalInfo(input: $input) { ${OUTCOME} } }`,
};

export const COMMUNICATION_PREFERENCES = {
  operationName: 'communicationPreferences',
  query: `
    query CommunicationPreferences {
      communicationPreferences {
        preferences { emailMarketing emailOperations smsMarketing smsOperations pushMarketing }
        ${OUTCOME}
      }
    }`,
};

/**
 * The variable is called `preferencesInput` here, not `input` as in the other mutations, and the
 * caller must use that key. The reply has three of the five preferences; the two for email have to
 * be read with `COMMUNICATION_PREFERENCES`.
 */
export const UPDATE_COMMUNICATION_PREFERENCES = {
  operationName: 'updateCommunicationPreferences',
  query: `
    mutation updateCommunicationPreferences($preferencesInput: UpdateCommunicationPreferencesInput!) {
      updateCommunicationPreferences(input: $preferencesInput) {
        preferences { smsOperations smsMarketing pushMarketing }
        ${OUTCOME}
      }
    }`,
};

/**
 * Shows how the two names differ: the call is found under `mergeLoyaltyAccount`, while its body
 * carries `MergeLoyaltyAccount`.
 */
export const MERGE_LOYALTY_ACCOUNT = {
  operationName: 'mergeLoyaltyAccount',
  query: `mutation MergeLoyaltyAccount($input: MergeLoyaltyAccountInput!) { mergeLoyaltyAccount(input: $input) { ${OUTCOME} } }`,
};

// Saved companions

export const GET_SAVED_CONTACTS = {
  operationName: 'getSavedContacts',
  query: `query getSavedContacts { savedContacts { companions { ...profile } ${OUTCOME} } } ${PROFILE_FRAGMENT}`,
};

export const CREATE_PROFILE_AND_SAVED_CONTACT = {
  operationName: 'createProfileAndSavedContact',
  query: `
    mutation createProfileAndSavedContact($input: CreateProfileAndSavedContactInput!) {
      createProfileAndSavedContact(input: $input) { profile { ...profile } ${OUTCOME} }
    }
    ${PROFILE_FRAGMENT}`,
};

/**
 * Returns ids and names only, so a companion added this way comes without emails, phone numbers or
 * documents until the saved contacts are read.
 */
export const CREATE_SAVED_CONTACT_BY_LOYALTY = {
  operationName: 'createSavedContactByLoyalty',
  query: `
    mutation createSavedContactByLoyalty($input: CreateSavedContactByLoyaltyInput!) {
      createSavedContactByLoyalty(input: $input) {
        ${OUTCOME}
        profile { id userId firstName lastName middleName preferredFirstName }
      }
    }`,
};

/**
 * Answers with `profiles`, whereas the two mutations that create a contact answer with a single
 * `profile`.
 */
export const DELETE_SAVED_CONTACT = {
  operationName: 'deleteSavedContact',
  query: `
    mutation deleteSavedContact($input: DeleteSavedContactInput!) {
      deleteSavedContact(input: $input) { profiles { ...profile } ${OUTCOME} }
    }
    ${PROFILE_FRAGMENT}`,
};

// The device, and the end of a login

export const ADD_FCM_TOKEN = {
  operationName: 'addFcmToken',
  query: `
    mutation addFcmToken($input: AddFcmTokenInput!) {
      addFcmToken(input: $input) { user { id profile { emails { address } } } ${OUTCOME} }
    }`,
};

// Consent to share data with foreign authorities; both are sent with `graphPath`

export const GUEST_CONSENT = {
  operationName: 'GuestConsent',
  query: 'query guestConsent($customerNumber: ID!) { guestConsent(customerNumber: $customerNumber) { consentGiven } }',
};

export const DOCUMENT_GUEST_CONSENT = {
  operationName: 'DocumentGuestConsent',
  query: `
    mutation DocumentGuestConsent($input: DocumentGuestConsentInput!) {
      documentGuestConsent(input: $input) { consent { consentText consentGiven recordLocator } ${OUTCOME} }
    }`,
};

// The addresses and social-media accounts of a profile

export const ADDRESSES = {
  operationName: 'addresses',
  query: `query addresses { addresses { addresses { ...address } ${OUTCOME} } } ${ADDRESS_FRAGMENT}`,
};

export const CREATE_ADDRESS = {
  operationName: 'createAddress',
  query: `
    mutation createAddress($input: CreateAddressInput!) { createAddress(input: $input) { address { ...address } ${OUTCOME} } }
    ${ADDRESS_FRAGMENT}`,
};

export const UPDATE_ADDRESS = {
  operationName: 'updateAddress',
  query: `
    mutation updateAddress($input: UpdateAddressInput!) { updateAddress(input: $input) { address { ...address } ${OUTCOME} } }
    ${ADDRESS_FRAGMENT}`,
};

export const DELETE_ADDRESS = {
  operationName: 'deleteAddress',
  query: `
    mutation deleteAddress($input: DeleteAddressInput!) { deleteAddress(input: $input) { address { ...address } ${OUTCOME} } }
    ${ADDRESS_FRAGMENT}`,
};

export const SOCIAL_MEDIA = {
  operationName: 'socialMedia',
  query: `query socialMedia { socialMedia { socialMedia { ...socialMedia } ${OUTCOME} } } ${SOCIAL_MEDIA_FRAGMENT}`,
};

/**
 * Appends the platform fragment alone. The larger social-media text would also define
 * `socialMedia`, which this query doesn't spread, and GraphQL validation rejects an unused
 * fragment.
 */
export const SOCIAL_MEDIA_PLATFORMS = {
  operationName: 'socialMediaPlatforms',
  query: `
    query socialMediaPlatforms { socialMediaPlatforms { socialMediaPlatforms { ...socialMediaPlatform } ${OUTCOME} } }
    ${SOCIAL_MEDIA_PLATFORM_FRAGMENT}`,
};

/**
 * Spells out its fields instead of using the fragment, and leaves out the platform's id.
 * `profileToProfileAttributes` reads that id, so an account from this reply isn't enough for a
 * profile update.
 */
export const CREATE_SOCIAL_MEDIA = {
  operationName: 'createSocialMedia',
  query: `
    mutation createSocialMedia($input: CreateSocialMediaInput!) {
      createSocialMedia(input: $input) { socialMedia { id username socialMediaPlatform { name } } ${OUTCOME} }
    }`,
};

/**
 * The social-media text already contains the platform fragment, so that one must not be appended
 * as well.
 */
export const DELETE_SOCIAL_MEDIA = {
  operationName: 'deleteSocialMedia',
  query: `
    mutation deleteSocialMedia($input: DeleteSocialMediaInput!) {
      deleteSocialMedia(input: $input) { socialMedia { ...socialMedia } ${OUTCOME} }
    }
    ${SOCIAL_MEDIA_FRAGMENT}`,
};
