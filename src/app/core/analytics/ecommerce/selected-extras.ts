import type { TravelCommerceItem } from '../../model/booking/purchase';

/** What analytics needs to know about a hotel and the chosen room. */
export interface SelectedHotel {
  propertyId?: string | null;
  propertyName?: string | null;
  checkInDate?: string | null;
  checkOutDate?: string | null;
  selectedRoom?: {
    pricing?: { total?: number | null; discountedTotal?: number | null } | null;
    data?: { room_name?: string | null } | null;
    refundTag?: { text?: string | null } | null;
    basicAmenities?: readonly string[] | null;
    totalTaxesAndFees?: number | null;
    totalInclusivePrice?: number | null;
  } | null;
}

/** What the traveller buys in addition to the flight. The area that sells it implements this class; without one there are no extras. */
export abstract class SelectedExtras {
  /** The rental car in the order, unless it is being cancelled. */
  abstract getCar(): TravelCommerceItem | undefined;
  abstract getHotel(): SelectedHotel | undefined;
  /** In dollars; undefined while no insurance is being bought. */
  abstract getInsurancePremium(): number | undefined;
  abstract getRentalCompany(providerCode: string | null | undefined): string | undefined;
}
