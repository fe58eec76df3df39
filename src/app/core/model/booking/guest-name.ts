import type { Passenger } from './booking';

/** The name of a guest or a lap infant. */
export const nameOf = ({ name }: Pick<Passenger, 'name'>) => [name?.first, name?.last].filter(Boolean).join(' ');
