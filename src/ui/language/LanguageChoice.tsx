/*
 * Shows both languages as chips with the one in force chosen, and passes a picked one to
 * `setLanguage`, which ignores the current one.
 */
import { ChoiceChips } from '../widgets/ChoiceChips';
import { useI18n } from './I18nProvider';

export function LanguageChoice() {
  const { language, setLanguage, t } = useI18n();
  return (
    <ChoiceChips
      label={t('settings.language')}
      choices={[
        { key: 'ar', label: 'AR' },
        { key: 'en', label: 'EN' },
      ]}
      chosen={language}
      onChoose={setLanguage}
    />
  );
}
