/** Selects a profile, the traveller's own or a companion's: `...profile`, with this text at the end of the document. */
export const PROFILE_FRAGMENT = `
  fragment profile on Profile {
    id userId active ageRange birthdate conversionId favoriteDestinations firstName gender lastName loyaltyNumber middleName addOns
    preferredFirstName preferredOrigin reasonForTravel seat transportation travelFor travelTo
    addresses { address line1 line2 addressType city id state zip }
    emails { address emailType id }
    phoneNumbers { id number phoneType countryCode }
    socialMedia { id username socialMediaPlatform { id name } }
    travelDocuments { id number documentTypeCode }
  }`;
