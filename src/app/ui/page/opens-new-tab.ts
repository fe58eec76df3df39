/** Whether the traveller asks the browser for another tab or window, by holding a key during the click. */
export const opensNewTab = ({ ctrlKey, metaKey, shiftKey }: MouseEvent) => ctrlKey || metaKey || shiftKey;
