/** All that one airline knows: what stands fixed, and what travellers have done. */
export interface World {
  /** The people one may sign in as, for the greeting of `npm start`. */
  travellers(): { email: string; password: string; who: string }[];
}

export function createWorld(): World {
  return { travellers: () => [] };
}
