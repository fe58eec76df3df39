/** An address out of a text that editors fill in, when it is one of the web's safe ones. */
export const webLink = (address: string | null | undefined) =>
  address && URL.canParse(address) && new URL(address).protocol === 'https:' ? address : undefined;

export function openWebLink(address: string | null | undefined) {
  const link = webLink(address);
  if (link) window.open(link, '_blank', 'noopener');
}
