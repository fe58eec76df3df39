import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { filter, map, ReplaySubject, tap } from 'rxjs';
import { AppStorageKey } from '../storage/storage-keys';
import { StorageService } from '../storage/storage-service';

/** Keeps this installation's id for the flag service, regardless of who is signed in. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagIdService {
  private readonly storage = inject(StorageService);
  private readonly idSubject = new ReplaySubject<string | null>(1);
  readonly featureFlagId$ = this.idSubject.pipe(filter((id) => !!id)) as Observable<string>;

  /** Creates a new id and stores it. */
  saveId(): Observable<string> {
    const id = Math.random().toString(36).slice(2, 13);
    return this.storage.setItem(AppStorageKey.FeatureFlagId, id).pipe(
      map(() => id),
      tap(() => this.idSubject.next(id)),
    );
  }

  getId(): Observable<string | null> {
    return this.storage.getItem<string>(AppStorageKey.FeatureFlagId).pipe(tap((id) => this.idSubject.next(id)));
  }

  hasId(): Observable<boolean> {
    return this.storage.getItem<string>(AppStorageKey.FeatureFlagId).pipe(map((id) => !!id));
  }

  /** Uses an id from a link, so that a tester can see what a certain visitor sees. */
  updateAnonIdManually(id?: string | null) {
    if (!id) return;
    this.storage.setItem(AppStorageKey.FeatureFlagId, id);
    this.idSubject.next(id);
  }
}
