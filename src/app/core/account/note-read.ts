import type { AccountKnowledge } from '../model/account';
import type { StoreService } from '../state/store-service';

/** Notes whether a part of the account has just been read, or could not be. Parts that failed are read again later (`AccountRecovery`). */
export function noteRead({ accountKnowledgeSubject }: StoreService, part: keyof AccountKnowledge, isKnown: boolean) {
  accountKnowledgeSubject.next({ ...accountKnowledgeSubject.value, [part]: isKnown ? 'known' : 'failed' });
}
