/** Draws lines in the colour of the text, in the format of the icon set. */
const outline = (shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" fill="none" viewBox="0 0 24 24" stroke-width="1.5" stroke="currentColor" stroke-linecap="round" stroke-linejoin="round">${shapes}</svg>`;

export const coins = outline(
  '<circle cx="9" cy="14" r="6"/><path d="m6.8 14.2 1.6 1.6 2.9-3.3M12 5.3a6 6 0 1 1 5.5 10.2M15.5 8l1.3 1.3 2-2.2"/>',
);

export const twoPeople = outline(
  '<path d="M9 12a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM2.5 19.5c.3-3.5 3-5.5 6.5-5.5s6.2 2 6.5 5.5zM16 11.5a2.8 2.8 0 1 0 0-5.6M17.5 14c2.3.5 3.8 2.2 4 4.5h-3"/>',
);

export const seatWithBadge = outline(
  '<path d="M6.6 4a1.6 1.6 0 0 1 1.9 1.2l1.7 7.3h5.3a2 2 0 0 1 2 2v.5a1.5 1.5 0 0 1-1.5 1.5H9a2 2 0 0 1-2-1.5L5.3 5.9A1.6 1.6 0 0 1 6.6 4zM9.5 16.5 9 20M15.5 16.5 16 20M7.5 20h10"/><circle cx="17.5" cy="6.5" r="3.5"/><path d="m16 6.6 1.1 1.1 2-2.2"/>',
);

export const noDollar = outline(
  '<circle cx="12" cy="12" r="9"/><path d="M14.5 9.6c-.3-1-1.300-1.600-2.500-1.600-1.400 0-2.500.8-2.500 2s1 1.700 2.500 2 2.500.8 2.500 2-1.100 2-2.500 2c-1.200 0-2.200-.6-2.500-1.600M12 6.500v1.500M12 16v1.500M5.700 5.700l12.600 12.600"/>',
);
