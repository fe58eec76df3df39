import type { MaskitoOptions } from '@maskito/core';

/** Letters and digits, and the dots that cover a stored number. Leaves out the hyphens and blanks with which people write the number. */
export const travelerNumberMask: MaskitoOptions = { mask: /^[a-z\d•]*$/i };
