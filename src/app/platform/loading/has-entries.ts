/** Whether a field on screen holds something that the traveller has entered. Angular marks such fields. */
export const hasEntries = () => !!document.querySelector('.ng-dirty:not(.ion-page-hidden *)');
