import { HttpContext, HttpContextToken } from '@angular/common/http';

/** Whether the caller shows a refusal itself, so that there is no toast as well. */
export const HAS_OWN_WORDS = new HttpContextToken(() => false);

export const withOwnWords = () => new HttpContext().set(HAS_OWN_WORDS, true);
