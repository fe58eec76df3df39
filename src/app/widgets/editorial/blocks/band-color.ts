/** The class for the ground of a block, by the name that editors choose; without one it shows what lies below. */
export const bandColor = (name: string | null | undefined) => (name === 'blue' ? 'bg-tint' : name === 'white' ? 'bg-white' : '');
