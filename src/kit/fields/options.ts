import { text } from '@/i18n/text';
import { searchKey } from '../lists/search';

type Options = readonly { label: string }[];

/** What was typed into `OptionFields`, without the rows left empty. */
export const labelsOf = (options: Options) => options.map(({ label }) => label.trim()).filter(Boolean);

/** What is wrong with `OptionFields`: too few options, or some that voters can't tell apart, like "Sí" and " sí". */
export function wrongOptions(options: Options, tooFew: string) {
  if (labelsOf(options).length < 2) return tooFew;
  const keys = options.map(({ label }) => searchKey(label));
  return keys.map((key, at) => ({ label: !!key && keys.indexOf(key) < at && text('components:options.repeated') }));
}
