import type { ICache } from '@auth0/auth0-spa-js';
import { firstValueFrom } from 'rxjs';
import type { SecureTokenStore } from './secure-token-store';

/** Lets the identity client keep its tokens in the token store. */
export class StorageTokenCache implements ICache {
  constructor(private readonly store: SecureTokenStore) {}

  async get<T>(key: string) {
    return (await firstValueFrom(this.store.getItem<T>(key))) ?? undefined;
  }

  async set<T>(key: string, entry: T) {
    await firstValueFrom(this.store.setItem(key, entry as object));
  }

  async remove(key: string) {
    await firstValueFrom(this.store.removeItem(key));
  }

  allKeys() {
    return firstValueFrom(this.store.getAllKeys());
  }
}
