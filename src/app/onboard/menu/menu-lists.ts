/** The diets for which a snack is suitable. */
export type DietCode = 'DF' | 'V' | 'GF';

/**
 * The Record type demands a label for each code, so a new DietCode doesn't compile here until it
 * has been given one.
 */
export const dietLabels: Readonly<Record<DietCode, string>> = { DF: 'Dairy Free', V: 'Vegetarian', GF: 'Gluten Free' };

/** One line in a list. The name includes the price if that differs within the list. */
export interface MenuItem {
  name: string;
  /**
   * Either true or left out: the literal type rejects `false`, so the lists mention only what is
   * new.
   */
  isNew?: true;
  /**
   * Left out for the drinks and for the puzzle in the Fun Favorites box.
   */
  diet?: readonly DietCode[];
  /** Shown in small print after the name. */
  note?: string;
}

/** A list of what is served or sold, with a picture. */
export interface MenuCategory {
  /** The id of the element at which it begins. */
  id: string;
  header: string;
  /**
   * Text to show, not an amount to calculate with. It can be a range such as '$8–$9', and then the
   * items carry their own prices in their names.
   */
  price: string;
  imageUrl: string;
  imageAltText: string;
  items: readonly MenuItem[];
}

/** Products that are cheaper together. Prices are in whole dollars. */
export interface OnboardMenuBundle {
  name: string;
  contents: string;
  /**
   * Typed by hand like `save`, not calculated. The two together must equal the separate prices in
   * the lists above: Power Lunch is a $10 box and a $3 drink, so 13 = 11 + 2.
   */
  price: number;
  /** Compared with buying the products separately. */
  save: number;
  /**
   * Left out if there is nothing to add. The extra dollar stands only in this sentence; no field
   * holds it.
   */
  upsell?: string;
  imageUrl: string;
  mobileImageUrl?: string;
  imageAltText: string;
}

/**
 * Has no leading slash, so the browser resolves it against the base URL of the document. The
 * coffee picture in OnTheHouseBanner lies in the same folder but spells out its path, so moving
 * the folder means changing both.
 */
const pictures = 'assets/images/onboard-menu';

/**
 * The price stands in `price` and again in each name, so a change has to be made in all of them,
 * and in the bundles that include a soda or juice.
 */
export const sodaJuice: MenuCategory = {
  id: 'soda-juice',
  header: 'Soda & Juice',
  price: '$3',
  imageUrl: `${pictures}/soda-juice.svg`,
  imageAltText: 'Soda and juice menu',
  items: [
    { name: 'Cola ($3)' },
    { name: 'Zero Sugar Cola ($3)' },
    { name: 'Lemon-Lime Soda ($3)' },
    { name: 'Ginger Ale ($3)' },
    { name: 'Tonic Water ($3)' },
    { name: 'Sparkling Water ($3)' },
    { name: 'Orange Juice ($3)' },
    { name: 'Apple Juice ($3)' },
    { name: 'Cranberry Juice ($3)' },
    { name: 'Tomato Juice ($3)' },
  ],
};

/**
 * The range runs from the beers at $8 to the wines at $9. That one dollar of difference is also
 * what the Happy Hour upsell asks for a wine.
 */
export const beerWine: MenuCategory = {
  id: 'beer-wine',
  header: 'Beer & Wine',
  price: '$8–$9',
  imageUrl: `${pictures}/beer-wine.svg`,
  imageAltText: 'Beer and wine menu',
  items: [
    { name: 'Golden Lager ($8)' },
    { name: 'Hazy Pale Ale ($8)', isNew: true },
    { name: 'Canned Pinot Noir ($9)' },
    { name: 'Canned Sauvignon Blanc ($9)', isNew: true },
    { name: 'Canned Sparkling Rosé ($9)', isNew: true },
  ],
};

/**
 * The range covers the plain spirits at $10 and the cocktails at $11. Sunset for Two counts two
 * Tavro Sundowners at $11 each.
 */
export const liquorCocktails: MenuCategory = {
  id: 'liquor-cocktails',
  header: 'Liquor & Cocktails',
  price: '$10–$11',
  imageUrl: `${pictures}/liquor-cocktails.svg`,
  imageAltText: 'Liquor and cocktails menu',
  items: [
    { name: 'Vodka ($10)' },
    { name: 'Gin ($10)' },
    { name: 'Bourbon ($10)' },
    { name: 'Silver Tequila ($10)' },
    { name: 'Spicy Mango Margarita ($11)', isNew: true },
    { name: 'Tavro Sundowner ($11)', isNew: true },
  ],
};

/**
 * One price holds for the whole list, so the names carry none. The $4 is part of the sums for Sip
 * & Snack and Happy Hour.
 */
export const snacks: MenuCategory = {
  id: 'snacks',
  header: 'À La Carte Snacks',
  price: '$4',
  imageUrl: `${pictures}/snacks.svg`,
  imageAltText: 'À la carte snacks menu',
  items: [
    { name: 'Sea Salt Potato Chips', diet: ['DF', 'V', 'GF'] },
    { name: 'White Cheddar Popcorn', diet: ['V', 'GF'], isNew: true },
    { name: 'Roasted Almonds', diet: ['DF', 'V', 'GF'] },
    { name: 'Dark Chocolate Pretzels', diet: ['V'], isNew: true },
    { name: 'Oat & Berry Bar', diet: ['DF', 'V'], isNew: true },
    { name: 'Fruit Gummies', diet: ['DF', 'GF'] },
  ],
};

export const premiumSnacks: MenuCategory = {
  id: 'premium-snacks',
  header: 'Premium Snacks',
  price: '$7–$9',
  imageUrl: `${pictures}/premium-snacks.svg`,
  imageAltText: 'Premium snacks menu',
  items: [
    { name: 'Hummus with Crackers ($7)', diet: ['DF', 'V'], isNew: true },
    { name: 'Cheese and Fruit Plate ($9)', diet: ['V', 'GF'], isNew: true },
  ],
};

/**
 * The price is for the whole box, and the items are its contents. ThreeAcrossSnackBoxes uses this
 * id to track the box but doesn't bind it to the card, because the tab leads to 'snack-boxes'
 * instead.
 */
export const funFavorites: MenuCategory = {
  id: 'fun-favorites',
  header: 'Fun Favorites',
  price: '$9',
  imageUrl: `${pictures}/fun-favorites.svg`,
  imageAltText: 'Fun Favorites snack box',
  items: [
    { name: 'Cheese Crackers', diet: ['V'] },
    { name: 'Apple Sauce Pouch', diet: ['DF', 'V', 'GF'] },
    { name: 'Chocolate Chip Cookies', diet: ['V'] },
    { name: 'Fruit Leather', diet: ['DF', 'V', 'GF'] },
    { name: 'Build-a-Plane Puzzle', note: 'not food, for ages 3 and up' },
  ],
};

/**
 * As with Fun Favorites, $10 buys all the items together. Power Lunch builds on this price.
 */
export const powerPack: MenuCategory = {
  id: 'power-pack',
  header: 'Power Pack',
  price: '$10',
  imageUrl: `${pictures}/power-pack.svg`,
  imageAltText: 'Power Pack snack box',
  items: [
    { name: 'Turkey Jerky', diet: ['DF', 'GF'] },
    { name: 'Roasted Chickpeas', diet: ['DF', 'V', 'GF'] },
    { name: 'Almond Butter', diet: ['DF', 'V', 'GF'] },
    { name: 'Seed Crackers', diet: ['DF', 'V', 'GF'] },
    { name: 'Dried Mango', diet: ['DF', 'V', 'GF'] },
  ],
};

/**
 * Each saving follows from the lists: Sip & Snack 3 + 4 - 6 = 1, Happy Hour 8 + 4 - 10 = 2, Sunset
 * for Two 2 × 11 + 9 - 26 = 5. Nothing checks this, so a new price above needs a new sum here.
 */
export const bundles: readonly OnboardMenuBundle[] = [
  {
    name: 'Sip & Snack',
    contents: 'Soda or juice + à la carte snack',
    price: 6,
    save: 1,
    upsell: 'Add a second soda or juice for a dollar more.',
    imageUrl: `${pictures}/sip-and-snack.svg`,
    imageAltText: 'A soda and a bag of chips',
  },
  {
    name: 'Happy Hour',
    contents: 'Beer + à la carte snack',
    price: 10,
    save: 2,
    upsell: 'Make it a wine for a dollar more.',
    imageUrl: `${pictures}/happy-hour.svg`,
    imageAltText: 'A beer and a bag of chips',
  },
  {
    name: 'Power Lunch',
    contents: 'Power Pack + soda or juice',
    price: 11,
    save: 2,
    imageUrl: `${pictures}/power-lunch.svg`,
    imageAltText: 'A snack box and a soda',
  },
  {
    name: 'Sunset for Two',
    contents: '2 Tavro Sundowners + cheese and fruit plate',
    price: 26,
    save: 5,
    imageUrl: `${pictures}/sunset-for-two.svg`,
    imageAltText: 'Two cocktails and a cheese plate',
  },
];

/** Free for everybody. */
export const complimentaryDrinks = ['Coffee', 'Hot Tea', 'Hot Cocoa', 'Water'] as const;
