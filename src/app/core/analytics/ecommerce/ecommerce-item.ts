/** Something bought, seen or given back. The names are the analytics service's; what each kind puts into them differs. */
export interface EcommerceItem {
  item_id?: string;
  /** The station flown from. */
  item_name?: string;
  /** The station flown to. */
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
  /** Where a promotion stood in its list. */
  index?: number;
}
