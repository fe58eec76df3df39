/** The script from this address, if the page has it already. */
export const findScript = (address: string) => [...document.querySelectorAll('script')].find(({ src }) => src === address);
