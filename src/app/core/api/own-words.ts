import { HttpContext, HttpContextToken } from '@angular/common/http';

/** Whether the caller tells a refusal by itself, so that no toast comes on top. */
export const HAS_OWN_WORDS = new HttpContextToken(() => false);

export const withOwnWords = () => new HttpContext().set(HAS_OWN_WORDS, true);
