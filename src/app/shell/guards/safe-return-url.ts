/** Returns an address from outside if it is a path inside the app, and the fallback otherwise. */
export const safeReturnUrl = (candidate: string | null, fallback: string) =>
  candidate && /^\/(?!\/)[^\\]*$/.test(candidate) ? candidate : fallback;
