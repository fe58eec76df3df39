/** An item that was bought, viewed or refunded. The names are the analytics service's; each kind of item uses the fields differently. */
export interface EcommerceItem {
  item_id?: string;
  /** The origin's station code. */
  item_name?: string;
  /** The destination's station code. */
  item_brand?: string;
  item_variant?: string;
  item_category?: string;
  item_category2?: string;
  item_category3?: string;
  item_category4?: string;
  item_category5?: string;
  price?: number;
  quantity?: number;
  affiliation?: string;
  location_id?: string | number;
  journey_duration?: string;
  /** A promotion's position in its list. */
  index?: number;
}
