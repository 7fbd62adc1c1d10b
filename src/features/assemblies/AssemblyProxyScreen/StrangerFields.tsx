/*
 * Collects the name, email and document of an outside delegate, straight into the delegation form.
 * Only the email may stay blank: it is then sent as undefined.
 */
import { useTranslation } from '@/i18n/text';
import { Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import type { FormPart } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import type { Delegation } from './delegation';

/** The data of a delegate who owns nothing in the building. */
export function StrangerFields({ form: { field } }: { form: FormPart<Delegation> }) {
  const { t } = useTranslation('assemblies');
  // Props after a spread win over it. The document is the last text input here, so it drops the
  // onNext that the form's field may bring and shows "done" on the keyboard.
  return (
    <Fields>
      <Heading>{t('proxy.delegateData')}</Heading>
      <Input
        {...field('name')}
        {...FIELDS.fullName}
        label={t('proxy.fullName')}
        placeholder={t('proxy.fullNamePlaceholder')}
        required
      />
      <Input {...field('email')} {...FIELDS.email} label={t('proxy.email')} placeholder={t('proxy.emailPlaceholder')} />
      <Input
        {...field('documentId')}
        label={t('proxy.documentId')}
        placeholder={t('proxy.documentIdPlaceholder')}
        required
        autoCapitalize="characters"
        autoCorrect={false}
        onNext={undefined}
        returnKeyType="done"
      />
    </Fields>
  );
}
