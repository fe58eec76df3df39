/** What a service may leave out or send as null. */
export type Maybe<T> = T | null | undefined;
