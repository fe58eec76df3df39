// Each text also defines the fragments that it uses. Append it to the operation once.

export const ADDRESS_FRAGMENT = `
  fragment address on Address { address line1 line2 addressType city id state zip }`;

export const SOCIAL_MEDIA_PLATFORM_FRAGMENT = `
  fragment socialMediaPlatform on SocialMediaPlatform { id name }`;

export const SOCIAL_MEDIA_FRAGMENT = `
  fragment socialMedia on SocialMedia { id username socialMediaPlatform { ...socialMediaPlatform } }
  ${SOCIAL_MEDIA_PLATFORM_FRAGMENT}`;

/** Selects a profile, the traveller's own or a companion's, as `...profile`. */
export const PROFILE_FRAGMENT = `
  fragment profile on Profile {
    id userId active
    addresses { ...address }
    ageRange birthdate conversionId
    emails { ...email }
    favoriteDestinations firstName gender lastName loyaltyNumber middleName addOns
    phoneNumbers { ...phoneNumber }
    preferredFirstName preferredOrigin reasonForTravel seat
    socialMedia { ...socialMedia }
    transportation
    travelDocuments { ...travelDocument }
    travelFor travelTo
  }
  fragment email on Email { address emailType id }
  fragment phoneNumber on PhoneNumber { id number phoneType countryCode }
  fragment travelDocument on TravelDocument { id number documentTypeCode }
  ${ADDRESS_FRAGMENT}
  ${SOCIAL_MEDIA_FRAGMENT}`;
