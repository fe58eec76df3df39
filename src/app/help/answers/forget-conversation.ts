import { removeSession } from '../../platform/storage/session-storage';

export const STORAGE_KEY = 'gladly-ai-search:state';

/** Whoever uses the phone next must not read the kept talk, nor go on with it. */
export const forgetConversation = () => removeSession(STORAGE_KEY);
