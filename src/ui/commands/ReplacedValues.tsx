import { StyleSheet } from 'react-native';
import { Card } from '../controls/Card';
import { Text } from '../controls/Text';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';

const copy = copyByLanguage({
  meanwhile: {
    ar: 'غيّر أحد زملائك هذه القيم في هذه الأثناء. إن حفظت، حلّت قيمك محلها:',
    en: 'A colleague has saved these meanwhile, and saving replaces them:',
  },
  becomes: { ar: '←', en: '→' },
});

/** Texts of the values of a form, under the names of their fields. */
export type FieldTexts = Record<string, string>;

type ReplacedValuesProps = {
  /** Values when the user began to edit. */
  before: FieldTexts;
  now: FieldTexts;
  /** Values that saving would store. */
  next: FieldTexts;
};

/** Names of the fields that a colleague has changed since the user began to edit, and that saving would overwrite. */
export function replacedBy(next: FieldTexts, { before, now }: { before: FieldTexts; now: FieldTexts }): string[] {
  return Object.keys(now).filter((name) => now[name] !== before[name] && now[name] !== next[name]);
}

/**
 * Warns that saving would overwrite a colleague's changes, and lists both values of each field. Draws nothing
 * otherwise.
 */
export function ReplacedValues({ before, now, next }: ReplacedValuesProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { meanwhile, becomes } = copy[language];
  const replaced = replacedBy(next, { before, now }).map((name) => `${name}: ${now[name]} ${becomes} ${next[name]}`);
  if (replaced.length === 0) return null;
  return (
    <Card small title={meanwhile}>
      {replaced.map((line) => (
        <Text key={line} style={[styles.line, { color: theme.textSecondary }]}>
          {line}
        </Text>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({ line: { ...font.regular, fontSize: 13, lineHeight: 23 } });
