/** The class for a block's background, by the colour that editors choose. Without a colour, the block is transparent. */
export const bandColor = (name: string | null | undefined) => (name === 'blue' ? 'bg-tint' : name === 'white' ? 'bg-white' : '');
