import { CdkConnectedOverlay } from '@angular/cdk/overlay';
import { Directive } from '@angular/core';
import { overlaySettings } from '../modal/overlay-settings';

/** Puts a select's list beside its field. In a file of its own, so that the CDK's overlays load after the page. */
@Directive({ selector: 'ng-template[appSelectPanel]', exportAs: 'appSelectPanel', providers: overlaySettings })
export class SelectPanel extends CdkConnectedOverlay {}
