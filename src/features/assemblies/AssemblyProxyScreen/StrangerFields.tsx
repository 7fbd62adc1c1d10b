import { useTranslation } from '../../../i18n/text';
import { Fields } from '../../../kit/Fields';
import { Heading } from '../../../kit/Heading';
import { Input } from '../../../kit/Input';
import type { FormPart } from '../../../kit/useForm';
import type { Delegation } from './delegation';

/** Whoever is to vote without owning anything in the building. */
export function StrangerFields({ form: { field } }: { form: FormPart<Delegation> }) {
  const { t } = useTranslation('assemblies');
  return (
    <Fields>
      <Heading>{t('proxy.delegateData')}</Heading>
      <Input
        {...field('name')}
        label={t('proxy.fullName')}
        placeholder={t('proxy.fullNamePlaceholder')}
        required
        autoCapitalize="words"
        autoComplete="name"
      />
      <Input
        {...field('email')}
        label={t('proxy.email')}
        placeholder={t('proxy.emailPlaceholder')}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
      />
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
