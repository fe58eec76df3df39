import type { TravelCommerceLocation, TravelCommerceParticipant } from '../../core/model/booking/purchase';
import type { AvailabilitySortType, EntityDepth } from './order-codes';

type Text = string | null;

/** A car that a company offers for the requested times. */
export interface CarAvailabilityItem {
  key: string;
  /** Ends in "|" and the category's code. */
  itemId?: Text;
  providerCode?: Text;
  itemTypeCode?: Text;
  descriptionShort?: Text;
  /** XML with the car's features. */
  descriptionLong?: Text;
  /** The picture's address. */
  thumbFilename?: Text;
  /** The price of the whole rental, in dollars. */
  maxPrice?: number | null;
  /** Pick-up, then drop-off. */
  locationList?: TravelCommerceLocation[] | null;
  skuAvailabilityList?: CarSku[] | null;
}

interface CarSku {
  key?: Text;
  token?: Text;
  /** The price offered, then the one to compare it with. */
  skuCatalogAvailabilityList?: { total?: number | null }[] | null;
}

export interface CarAvailability {
  responseListList?: CarAvailabilityResponse[] | null;
}

export interface CarAvailabilityResponse {
  resultInfoList?: { statusCode?: Text }[] | null;
  itemList?: CarAvailabilityItem[] | null;
}

/** A driver in the format of searches and quotes. */
export interface CarParticipant extends Pick<TravelCommerceParticipant, 'firstName' | 'lastName' | 'emailAddress' | 'birthDate'> {
  participantTypeCode?: Text;
  participantSequence: number;
  primaryFlag?: boolean;
}

interface CarRequestBase {
  cultureCode: string;
  currencyCode: string;
  itemTypeCode?: Text;
  quantity: number;
  locationAvailabilityList: TravelCommerceLocation[];
  participantAvailabilityList: CarParticipant[];
}

export interface CarAvailabilityRequest {
  requestList: [
    CarRequestBase & {
      availabilitySortType: AvailabilitySortType;
      forcePreferred: boolean;
      bookingSourceCode: string;
      catalogCode: string;
    },
  ];
  entityDepth: EntityDepth;
}

export interface CarQuoteRequest {
  requestList: [CarRequestBase & { itemAvailabilityKey: string; skuAvailabilityKey?: Text; skuAvailabilityToken?: Text }];
}

export interface CarQuote {
  itemQuoteList?:
    | {
        /** The car's key in the order, once it is added. */
        key: string;
        locationAvailabilityList?: TravelCommerceLocation[] | null;
        /** The rental desk's address. */
        itemQuoteAddress?: (DeskAddress & { phoneWork?: Text }) | null;
      }[]
    | null;
}

export interface DeskAddress {
  address1?: Text;
  address2?: Text;
  city?: Text;
  stateCode?: Text;
  countryCode?: Text;
}
