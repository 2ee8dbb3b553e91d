import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { borderRadius, fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { legalCentreCopy } from './legalCentre.copy';
import type { LegalDocument } from './legalDocuments';

type LegalDocumentViewProps = { document: LegalDocument; isSavedCopy: boolean };

export function LegalDocumentView({ document, isSavedCopy }: LegalDocumentViewProps) {
  return (
    <>
      <Introduction document={document} />
      {isSavedCopy && <OfflineBadge />}
      <Contents sections={document.sections} />
      {document.sections.map((section) => (
        <Section key={section.id} section={section} />
      ))}
    </>
  );
}

function Introduction({ document }: { document: LegalDocument }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = legalCentreCopy[language];
  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text style={[styles.eyebrow, language === 'en' && styles.spaced, { color: theme.tint }]}>
        {document.eyebrow}
      </Text>
      <Text accessibilityRole="header" style={[styles.title, { color: theme.text }]}>
        {document.title}
      </Text>
      <Text style={[styles.paragraph, { color: theme.textSecondary }]}>{document.summary}</Text>
      <View style={styles.facts}>
        <Fact label={copy.updated} value={document.effectiveDate} />
        <Fact label={copy.documentVersion} value={document.version} />
      </View>
    </View>
  );
}

function Fact({ label, value }: { label: string; value: string }) {
  const { theme } = useTheme();
  return <Text style={[styles.fact, { color: theme.textSecondary }]}>{`${label}: ${inOwnDirection(value)}`}</Text>;
}

function OfflineBadge() {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={[styles.badge, { backgroundColor: theme.surfaceSecondary }]}>
      <Ionicons name="cloud-offline-outline" size={16} color={theme.textSecondary} />
      <Text style={[styles.fact, { color: theme.textSecondary }]}>{legalCentreCopy[language].offline}</Text>
    </View>
  );
}

/** What the document holds, at a glance. */
function Contents({ sections }: Pick<LegalDocument, 'sections'>) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={styles.contents}>
      <Text style={[styles.label, { color: theme.text }]}>{legalCentreCopy[language].contents}</Text>
      <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
        {sections.map(({ id, title }) => (
          <View key={id} style={[styles.chip, { backgroundColor: theme.surface, borderColor: theme.border }]}>
            <Text numberOfLines={1} style={[styles.fact, { color: theme.textSecondary }]}>
              {title}
            </Text>
          </View>
        ))}
      </SteadyScroll>
    </View>
  );
}

function Section({ section }: { section: LegalDocument['sections'][number] }) {
  const { theme } = useTheme();
  const paragraph = [styles.paragraph, { color: theme.textSecondary }];
  return (
    <View style={[styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text accessibilityRole="header" style={[styles.sectionTitle, { color: theme.text }]}>
        {section.title}
      </Text>
      {section.paragraphs.map((text) => (
        <Text key={text} style={paragraph}>
          {text}
        </Text>
      ))}
      {section.bullets.map((text) => (
        <View key={text} style={styles.bullet}>
          <View style={[styles.dot, { backgroundColor: theme.tint }]} />
          <Text style={[paragraph, styles.bulletText]}>{text}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm, padding: spacing.xl, borderWidth: 1, borderRadius: borderRadius.xl },
  eyebrow: { ...font.bold, fontSize: fontSize.sm, lineHeight: 20, textTransform: 'uppercase' },
  // Spacing would tear the joined letters of Arabic apart.
  spaced: { letterSpacing: 1.2 },
  title: { ...font.bold, fontSize: fontSize.xxl, lineHeight: 36 },
  paragraph: { ...font.regular, fontSize: fontSize.md, lineHeight: 26 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg, marginTop: spacing.xs },
  fact: { ...font.medium, fontSize: fontSize.sm, lineHeight: 21 },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: borderRadius.full,
  },
  contents: { gap: spacing.sm },
  label: { ...font.semibold, fontSize: fontSize.md, lineHeight: 24 },
  chips: { gap: spacing.sm },
  chip: {
    maxWidth: 220,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderWidth: 1,
    borderRadius: borderRadius.full,
  },
  sectionTitle: { ...font.semibold, fontSize: fontSize.lg, lineHeight: 28 },
  bullet: { flexDirection: 'row', gap: spacing.md },
  dot: { width: 6, height: 6, marginTop: 10, borderRadius: 3 },
  bulletText: { flex: 1 },
});
