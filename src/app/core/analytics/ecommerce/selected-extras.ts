import type { TravelCommerceItem } from '../../model/booking/purchase';

/** A hotel with the room chosen in it, as far as analytics tell of it. */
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

/** What the traveller buys beside the flight. Whoever sells it answers; without them nobody does. */
export abstract class SelectedExtras {
  /** The rental car in the order, unless it is being cancelled. */
  abstract getCar(): TravelCommerceItem | undefined;
  abstract getHotel(): SelectedHotel | undefined;
  /** In dollars; nothing while no insurance is being bought. */
  abstract getInsurancePremium(): number | undefined;
  abstract getRentalCompany(providerCode: string | null | undefined): string | undefined;
}
