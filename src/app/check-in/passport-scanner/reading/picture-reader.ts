import { InjectionToken } from '@angular/core';
import type { Pixels } from './ink';
import type { Sight } from './read-picture';

/** Reads one picture after another until it is ended. */
export interface PictureReader {
  read(picture: Pixels): Promise<Sight>;
  end(): void;
}

/** Starts a reader in a thread of its own. */
export const START_READER = new InjectionToken<() => PictureReader>('START_READER', { providedIn: 'root', factory: () => startReader });

function startReader(): PictureReader {
  const worker = new Worker(new URL('./scan.worker', import.meta.url), { type: 'module' });
  return {
    read: (picture) =>
      new Promise((resolve, reject) => {
        worker.onmessage = ({ data }: MessageEvent<Sight>) => resolve(data);
        worker.onerror = ({ message }) => reject(new Error(message || 'The reader of passports has failed.'));
        // Transfers the picture instead of copying it.
        worker.postMessage(picture, [picture.data.buffer]);
      }),
    end: () => worker.terminate(),
  };
}
