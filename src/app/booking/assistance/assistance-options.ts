/*
 * Describes the assistance checkboxes as a tree and works out which of them a guest has ticked. An
 * option with a code requests that service, while one without a code only leads to the groups of
 * choices nested in it. The helper functions walk down from a given option and compare the codes
 * and labels they find with the guest's `Ticked` sets. They keep no state of their own.
 */
import { AssistanceModal, SsrCode } from '../../core/model/booking/ssr-codes';

/** A checkbox. It either requests a service or only opens the choices below it. */
export interface AssistanceOption {
  label: string;
  /**
   * Left out for a box that only opens choices. Such a box is tracked by its label, so two of them
   * must not share one.
   */
  value?: SsrCode;
  /** The kind of assistance that the help icon explains. */
  modal?: AssistanceModal;
  subSelections?: readonly AssistanceSubSelection[];
}

/** A group of options of which a guest can have only one. */
export interface AssistanceSubSelection {
  category: string;
  options: readonly AssistanceOption[];
}

/**
 * This option and the three below it are used in both lists, so a changed label or code reaches
 * both.
 */
const shortDistances: AssistanceOption = {
  label: 'Short Distances - Wheelchair required, can walk short distances',
  value: SsrCode.WheelchairShortDistances,
};
const hearing: AssistanceOption = { label: 'Hearing Impaired', value: SsrCode.HearingImpaired, modal: AssistanceModal.DEAF };
const vision: AssistanceOption = { label: 'Visually Impaired', value: SsrCode.VisuallyImpaired, modal: AssistanceModal.BLIND };
const language: AssistanceOption = { label: 'Non-English Speaker', value: SsrCode.NonEnglishSpeaker };

export const ASSISTANCE_OPTIONS: readonly AssistanceOption[] = [
  hearing,
  {
    label: 'Mobility Support',
    modal: AssistanceModal.MOBILITY,
    subSelections: [
      {
        category: 'Mobility Needs (Limit: 1 item per category)',
        options: [
          {
            label: 'No Stairs - Wheelchair required, cannot ascend/descend stairs, can walk short distances',
            value: SsrCode.WheelchairNoStairs,
          },
          { label: 'Totally Immobile - Totally immobile-aisle chair to board', value: SsrCode.WheelchairTotallyImmobile },
          shortDistances,
        ],
      },
      {
        category: 'Bringing a wheelchair? (Limit: 1 item per category)',
        options: [
          {
            label: 'Manual',
            subSelections: [
              {
                category: 'Manual wheelchair stowage (Limit: 1 item per category)',
                options: [
                  { label: 'Check chair at gate', value: SsrCode.WheelchairManualPower },
                  { label: 'Stow chair in cabin', value: SsrCode.WheelchairStowOnBoard },
                ],
              },
            ],
          },
          { label: 'Dry cell battery-powered', value: SsrCode.WheelchairDryCell },
          { label: 'Wet cell battery-powered', value: SsrCode.WheelchairWetCell },
        ],
      },
    ],
  },
  vision,
  { label: 'Cognitive Disability', value: SsrCode.AirportAssistance, modal: AssistanceModal.AID },
  language,
  { label: 'Portable Oxygen Concentrator', value: SsrCode.PortableOxygenConcentrator, modal: AssistanceModal.OXYGEN },
  { label: 'Service Animal - Documentation required', value: SsrCode.ServiceAnimal, modal: AssistanceModal.ANIMAL },
  // Requires a note.
  { label: 'Other Medical Disability', value: SsrCode.OtherMedicalDisability, modal: AssistanceModal.OTHER },
];

/**
 * A flat list: each option has a code and no choices below it, so `lacksChoice` is false for all
 * of them.
 */
export const TRAVEL_AGENT_OPTIONS: readonly AssistanceOption[] = [shortDistances, language, hearing, vision];

/** A guest's ticked boxes: services by code, and boxes without a code by label. */
export interface Ticked {
  codes: ReadonlySet<string>;
  /**
   * Needed because a box such as "Manual" can be ticked before any code below it is chosen.
   */
  opened: ReadonlySet<string>;
}

const below = ({ subSelections = [] }: AssistanceOption) => subSelections.flatMap(({ options }) => options);

/** The option and everything below it. */
export const branchOf = (option: AssistanceOption): AssistanceOption[] => [option, ...below(option).flatMap(branchOf)];

/**
 * An option without a code adds nothing itself: "Manual" yields just the codes of its two stowage
 * choices.
 */
export const codesOf = (option: AssistanceOption) => branchOf(option).flatMap(({ value }) => value ?? []);

/**
 * A chosen service also ticks the boxes above it. With only the code of "Stow chair in cabin" in
 * `codes` and nothing in `opened`, both "Manual" and "Mobility Support" count as requested.
 */
export const assistanceRequested = (option: AssistanceOption, { codes, opened }: Ticked): boolean =>
  opened.has(option.label) || codesOf(option).some((code) => codes.has(code));

/** Whether the box is ticked, but none of the choices directly below it. */
export const lacksChoice = (option: AssistanceOption, ticked: Ticked): boolean =>
  !option.value && assistanceRequested(option, ticked) && !below(option).some((each) => assistanceRequested(each, ticked));
