import { memo, startTransition, useState } from 'react';
import { useTranslation } from '@/i18n/text';
import { SearchField } from '@/kit/fields/SearchField';

/** Holds the typed text itself: it is shown at once, and the list of a large building is filtered afterwards. */
export const PeopleSearch = memo(function PeopleSearch({ onSearch }: { onSearch: (text: string) => void }) {
  const { t } = useTranslation('adminUsers');
  const [typed, setTyped] = useState('');
  const type = (text: string) => {
    setTyped(text);
    startTransition(() => onSearch(text));
  };
  return (
    <SearchField
      placeholder={t('users.searchPlaceholder')}
      accessibilityLabel={t('users.searchLabel')}
      value={typed}
      onChange={type}
    />
  );
});
