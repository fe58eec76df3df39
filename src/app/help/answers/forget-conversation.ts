import { removeSession } from '../../platform/storage/session-storage';

export const STORAGE_KEY = 'gladly-ai-search:state';

/** Deletes the stored conversation, so that the phone's next user can neither read nor continue it. */
export const forgetConversation = () => removeSession(STORAGE_KEY);
