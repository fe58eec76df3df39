/** Such as "1 Guest" or "3 Guests". */
export const counted = (count: number, one: string) => `${count} ${one}${count === 1 ? '' : 's'}`;

export const toTitleCase = (text: string) => text.toLowerCase().replaceAll(/(^|\s)\S/g, (start) => start.toUpperCase());
