/*
 * Wraps the partner's record of a hotel together with the dates and guests of a stay, and derives
 * display values from them. Getters that work through the rooms, images or amenities go through
 * `keep`, under the getter's own name; the others read the record directly. Refundability and
 * promotion follow the cheapest room, whether or not a room is chosen. Choosing a room yields a
 * new instance, and the storage methods turn an instance into plain records and back.
 */
import { getAccessibleAmenityNames, getHotelAmenityCategories } from '../../core/model/hotels/hotel-amenities';
import type { Day, HotelOccupancy, HotelRecord, HotelRoomRecord, StoredHotel } from '../../core/model/hotels/hotel-record';
import { getOverviewImages, getPrimaryImage } from './hotel-images';
import { getLowestCostRoom } from './hotel-rates';
import { HotelRoom } from './hotel-room';
import { KeptValues } from './kept-values';
import { nightsBetween } from './penalty-windows';

const ONE_ADULT: HotelOccupancy = { adultCount: 1, childrenAges: [] };

/** "3:00 PM" becomes "3 PM", and "11:30 AM" stays. */
export const formatTime = (time: string | null | undefined) => time?.replace(/:00(?= [AP]M$)/, '') ?? '';

/** One hotel for one stay, optionally with a chosen room. It never changes. */
export class HotelProperty extends KeptValues {
  readonly selectedRoom: HotelRoom | null;

  constructor(
    readonly data: HotelRecord,
    readonly checkInDate: Day,
    readonly checkOutDate: Day,
    readonly occupancy: HotelOccupancy = ONE_ADULT,
    selectedRoom?: HotelRoomRecord | null,
  ) {
    super();
    // The room is rebuilt from its record with the hotel's own dates, so that both describe the
    // same stay.
    this.selectedRoom = selectedRoom ? new HotelRoom(selectedRoom, checkInDate, checkOutDate) : null;
  }

  get propertyId() {
    return this.data.propertyId ?? '';
  }

  get propertyName() {
    return this.data.propertyName ?? '';
  }

  get phoneNumber() {
    return this.data.propertyPhone ?? '';
  }

  get rooms() {
    return this.keep('rooms', () =>
      (this.data.roomsAvailable ?? []).map((room) => new HotelRoom(room, this.checkInDate, this.checkOutDate)),
    );
  }

  get address() {
    const { line1, city, state, zip } = this.data.propertyAddress ?? {};
    // Missing parts leave no stray comma: without line1 and zip, the result is "Austin, TX".
    return [line1, city, state, zip].filter(Boolean).join(', ');
  }

  get guestRating() {
    return this.data.guestRating?.overall ?? '';
  }

  get reviewCount() {
    return this.data.guestRating?.count ?? '';
  }

  get guestRatingLabel() {
    // An absent rating is an empty string, which Number turns into 0, so the label is Poor.
    // Nothing is rounded: 3.9 is Good.
    const rating = Number(this.guestRating);
    if (rating >= 4) return 'Excellent';
    if (rating >= 3) return 'Good';
    return rating >= 2 ? 'Fair' : 'Poor';
  }

  get refundable() {
    // Speaks for the cheapest priced room only: a dearer refundable room doesn't count, and
    // without any priced room this is false.
    return !!this.lowestCostRoom?.rate.refundable;
  }

  get promotionFromLowestCostRoom() {
    return this.lowestCostRoom?.rate.promotions?.deal?.description ?? '';
  }

  get propertyDescription() {
    return this.data.descriptions?.headline ?? '';
  }

  get primaryImage() {
    return this.keep('primaryImage', () => getPrimaryImage(this.data.images ?? []));
  }

  get overviewImages() {
    return this.keep('overviewImages', () => getOverviewImages(this.data.images ?? []));
  }

  /** The amenities that have an icon. */
  get basicAmenities() {
    return this.keep('basicAmenities', () => getHotelAmenityCategories(this.data.amenities ?? []));
  }

  get accessibilityAmenities() {
    return this.keep('accessibilityAmenities', () => getAccessibleAmenityNames(this.data.amenities ?? []));
  }

  get lowestCostRoom() {
    // Reads the raw records, not `rooms`, so the result holds a record rather than a HotelRoom. It
    // is undefined when no room has a readable price.
    return this.keep('lowestCostRoom', () => getLowestCostRoom(this.data.roomsAvailable ?? []));
  }

  get numberOfNights() {
    return nightsBetween(this.checkInDate, this.checkOutDate);
  }

  get checkInTimes() {
    const { begin_time: begin, end_time: end } = this.data.checkin ?? {};
    return { begin: formatTime(begin), end: formatTime(end) };
  }

  get checkOutTime() {
    return formatTime(this.data.checkout?.time);
  }

  /** The same hotel with this room chosen. */
  selectRoom({ data }: HotelRoom) {
    // Passes on the room's record, not the HotelRoom, and leaves this instance as it was.
    return new HotelProperty(this.data, this.checkInDate, this.checkOutDate, this.occupancy, data);
  }

  getValuesForStorage(): StoredHotel {
    const { data: hotel, checkInDate, checkOutDate, occupancy, selectedRoom } = this;
    // Only the room's record is stored, because the getters of a class instance don't survive
    // serialization. `fromStorage` runs the constructor again to bring them back.
    return { hotel, checkInDate, checkOutDate, occupancy, selectedRoom: selectedRoom?.data ?? null };
  }

  static fromStorage({ hotel, checkInDate, checkOutDate, occupancy, selectedRoom }: StoredHotel) {
    return new HotelProperty(hotel, checkInDate, checkOutDate, occupancy, selectedRoom);
  }
}
