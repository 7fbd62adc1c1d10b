/*
 * Holds the values of the poll form and the pure functions around them. `emptyPoll` gives the
 * starting values, `checkPoll` finds what is wrong, and `fieldsOf` builds what is sent, with
 * `ruleOf` writing out the majority. A form must pass the check before it is sent, because the
 * building takes a valid choice for granted.
 */
import type { MajorityBasis, MajorityPreset, MajorityRule, PollFields } from '@/api/assembly';
import type { FilePart } from '@/api/multipart';
import type { Translate } from '@/i18n/text';
import { labelsOf, wrongOptions } from '@/kit/fields/options';
import type { FormErrors } from '@/kit/forms/useForm';
import { wordFor } from '../assembly';

export const BASES: readonly MajorityBasis[] = ['PRESENT_UP_TO_DATE', 'TOTAL_UP_TO_DATE', 'TOTAL_ALL', 'ALIQUOT'];
/** The value of `majority` for a rule of the manager's own. */
export const CUSTOM = 'CUSTOM';
/** The value of `point` for a poll that belongs to no point of the agenda. */
export const UNLINKED = '';

export interface PollForm {
  title: string;
  description: string;
  document: readonly FilePart[];
  /** The agenda point's index, or `UNLINKED`. */
  point: string;
  options: { label: string }[];
  /** A preset's key, or `CUSTOM`. */
  majority: string | null;
  /**
   * This and `basis` matter only while `majority` is `CUSTOM`.
   */
  percentage: number | null;
  basis: MajorityBasis;
}

export const emptyPoll = (t: Translate<'assemblies'>): PollForm => ({
  title: '',
  description: '',
  document: [],
  point: UNLINKED,
  options: [
    { label: t('createPoll.optionFavor') },
    { label: t('createPoll.optionAgainst') },
    { label: t('createPoll.optionAbstain') },
  ],
  majority: null,
  percentage: null,
  basis: 'PRESENT_UP_TO_DATE',
});

/**
 * The options don't count, as they start out filled. Percentage and basis need no mention: they
 * are asked for only after `CUSTOM` is chosen, which already counts.
 */
export const isBegun = ({ title, description, document, majority }: PollForm) =>
  !!title.trim() || !!description.trim() || document.length > 0 || majority !== null;

export function checkPoll(form: PollForm, t: Translate<'assemblies'>): FormErrors<PollForm> {
  const { title, options, majority, percentage } = form;
  // Both limits are included, and a missing percentage fails.
  const isPercentage = percentage !== null && percentage >= 1 && percentage <= 100;
  return {
    title: !title.trim() && t('createPoll.errTitleRequiredMsg'),
    options: wrongOptions(options, t('createPoll.errOptionsMsg')),
    majority: majority === null && t('createPoll.errMajorityMsg'),
    percentage: majority === CUSTOM && !isPercentage && t('createPoll.errPercentageMsg'),
  };
}

type Presets = Record<string, MajorityPreset>;

function ruleOf({ majority, percentage, basis }: PollForm, presets: Presets, t: Translate<'assemblies'>): MajorityRule {
  // The empty string only satisfies the type, since `checkPoll` refuses null.
  const preset = majority ?? '';
  if (preset === CUSTOM) {
    // The description is put into words here, such as '66.5% de presentes al día' for 66.5.
    return {
      preset,
      legalReference: t('createPoll.customLegalReference'),
      percentage: percentage!,
      basis,
      description: t('createPoll.customRuleDescription', {
        pct: percentage!,
        basis: wordFor('majorityBasis', basis).toLowerCase(),
      }),
    };
  }
  // The key must be in `presets`, or taking it apart throws. The label is left out of what is
  // sent, and a missing second condition becomes null, so the rule always names it.
  const { label, secondCondition = null, ...rule } = presets[preset];
  return { preset, ...rule, secondCondition };
}

/** What the server is sent of a form without errors. */
export const fieldsOf = (form: PollForm, presets: Presets, t: Translate<'assemblies'>): PollFields => ({
  title: form.title.trim(),
  description: form.description.trim() || undefined,
  agendaItemIndex: form.point === UNLINKED ? undefined : Number(form.point),
  options: labelsOf(form.options).map((label) => ({ label })),
  majorityRule: ruleOf(form, presets, t),
});
