import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { ActivityIndicator, Linking, StyleSheet, Text, View } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { WideButton } from '@/ui/widgets/WideButton';
import { LegalDocumentView } from './LegalDocumentView';
import { LegalPage } from './LegalPage';
import { legalCentreCopy } from './legalCentre.copy';
import { type LegalDocumentSlug, normalizeSlug } from './legalDocuments';
import { useLegalDocument } from './legalDocuments.queries';
import { publicUrl } from './publicPages';

const titles = { 'privacy-policy': 'privacy', 'terms-and-conditions': 'terms', about: 'about' } as const;

export function LegalDocumentScreen() {
  const { language } = useI18n();
  const copy = legalCentreCopy[language];
  const slug = normalizeSlug(useLocalSearchParams().document);
  const { data, isFetching, isError, refetch } = useLegalDocument(slug, language);

  return (
    <LegalPage title={data?.document.title || copy[titles[slug]]}>
      {isFetching && <Loading />}
      {isError && !isFetching && <Unavailable slug={slug} onRetry={() => refetch()} />}
      {data && (
        <>
          <LegalDocumentView document={data.document} isSavedCopy={data.source === 'cache'} />
          <PublicPageButton slug={slug} />
        </>
      )}
    </LegalPage>
  );
}

function Loading() {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View accessibilityLiveRegion="polite" style={styles.loading}>
      <ActivityIndicator size="large" color={theme.tint} />
      <Text style={[styles.message, { color: theme.textSecondary }]}>{legalCentreCopy[language].loading}</Text>
    </View>
  );
}

function Unavailable({ slug, onRetry }: { slug: LegalDocumentSlug; onRetry: () => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = legalCentreCopy[language];
  return (
    <View style={[styles.unavailable, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Ionicons name="cloud-offline-outline" size={40} color={theme.textSecondary} />
      <Text accessibilityRole="alert" style={[styles.message, { color: theme.text }]}>
        {copy.unavailable}
      </Text>
      <WideButton plain label={copy.retry} icon="refresh-outline" onPress={onRetry} />
      <PublicPageButton slug={slug} />
    </View>
  );
}

function PublicPageButton({ slug }: { slug: LegalDocumentSlug }) {
  const { language } = useI18n();
  const url = publicUrl(slug);
  return (
    <WideButton
      plain
      label={legalCentreCopy[language].external}
      icon="open-outline"
      disabled={url === ''}
      onPress={() => Linking.openURL(url)}
    />
  );
}

const styles = StyleSheet.create({
  loading: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xxxl },
  message: { ...font.regular, fontSize: fontSize.md, lineHeight: 24, textAlign: 'center' },
  unavailable: {
    alignItems: 'center',
    gap: spacing.lg,
    padding: spacing.xxl,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
});
