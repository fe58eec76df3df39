/** The script with this address, if the page already has it. */
export const findScript = (address: string) => [...document.querySelectorAll('script')].find(({ src }) => src === address);
