import { Injectable } from '@angular/core';
// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { ModalController as KitController } from '@ionic/angular/modal-controller';

/** Opens the phone kit's modals. It is loaded with the first page that has one. */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitController {}
