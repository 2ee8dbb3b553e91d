import { useLocalSearchParams } from 'expo-router';
import { ActivityIndicator, Linking, StyleSheet } from 'react-native';
import { hasFailed } from '@/core/queryCache';
import { Button } from '@/ui/controls/Button';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { LegalDocumentView } from './LegalDocumentView';
import { legalCentreCopy } from './legalCentre.copy';
import { type LegalDocumentSlug, normalizeSlug } from './legalDocuments';
import { useLegalDocument } from './legalDocuments.queries';
import { publicUrl } from './publicPages';

const titles = { 'privacy-policy': 'privacy', 'terms-and-conditions': 'terms', about: 'about' } as const;

export function LegalDocumentScreen() {
  const { language } = useI18n();
  const copy = legalCentreCopy[language];
  const slug = normalizeSlug(useLocalSearchParams().document);
  const read = useLegalDocument(slug, language);

  return (
    <Page title={read.data?.document.title || copy[titles[slug]]}>
      <ReadView read={read} failure={{ title: copy.unavailable, retry: copy.retry }} loading={<Loading />}>
        {({ document, source }) => <LegalDocumentView document={document} isSavedCopy={source === 'cache'} />}
      </ReadView>
      {(read.data || hasFailed(read)) && <PublicPageButton slug={slug} />}
    </Page>
  );
}

function Loading() {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <LiveRegion style={styles.loading}>
      <ActivityIndicator size="large" color={theme.tint} />
      <Text style={[styles.message, { color: theme.textSecondary }]}>{legalCentreCopy[language].loading}</Text>
    </LiveRegion>
  );
}

function PublicPageButton({ slug }: { slug: LegalDocumentSlug }) {
  const { language } = useI18n();
  const url = publicUrl(slug);
  return (
    <Button
      kind="secondary"
      label={legalCentreCopy[language].external}
      endIcon="open-outline"
      disabled={url === ''}
      onPress={() => Linking.openURL(url)}
    />
  );
}

const styles = StyleSheet.create({
  loading: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xxxl },
  message: { ...font.regular, fontSize: fontSize.md, lineHeight: 24, textAlign: 'center' },
});
