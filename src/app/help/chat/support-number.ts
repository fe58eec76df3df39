/** The number for text messages from travellers. */
export const SUPPORT_NUMBER = { international: '+18005550142', national: '(800) 555-0142' };
