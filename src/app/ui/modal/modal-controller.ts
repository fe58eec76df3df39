import { Injectable } from '@angular/core';
// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { ModalController as KitController } from '@ionic/angular/modal-controller';

/** Opens Ionic's modals. It is loaded after the first page. */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitController {}
