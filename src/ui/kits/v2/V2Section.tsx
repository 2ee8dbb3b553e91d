import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { localeText } from '../../locale/locale';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import type { V2Palette } from './palette';

type V2SectionProps = {
  title?: string;
  /** Shown under the title, never without one; so is the action beside it. */
  subtitle?: string;
  action?: ReactNode;
  palette: V2Palette;
  language: Language;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export function V2Section({ title, subtitle, action, palette, language, style, children }: V2SectionProps) {
  const { commerce } = palette;
  const colors = { backgroundColor: palette.card, borderColor: palette.border, shadowColor: palette.shadow };
  return (
    <View style={[styles.card, commerce && styles.commerceCard, colors, style]}>
      {title ? (
        <View style={styles.head}>
          <View style={styles.titles}>
            <Text
              role="heading"
              style={[localeText(language), styles.title, commerce && styles.commerceTitle, { color: palette.text }]}
            >
              {title}
            </Text>
            {subtitle ? (
              <Text
                style={[
                  localeText(language),
                  styles.subtitle,
                  commerce && styles.commerceSubtitle,
                  { color: palette.muted },
                ]}
              >
                {subtitle}
              </Text>
            ) : null}
          </View>
          {action}
        </View>
      ) : null}
      {children}
    </View>
  );
}

/** Opens the full list of a section that shows its beginning. */
export function SectionLink({
  label,
  spokenLabel = label,
  onPress,
  palette,
}: {
  label: string;
  /** What a screen reader says, where the label alone does not tell what the link is for. */
  spokenLabel?: string;
  onPress: () => unknown;
  palette: V2Palette;
}) {
  return (
    <ActionPressable label={spokenLabel} role="link" onPress={onPress} style={styles.link}>
      <Text style={[styles.linkText, palette.commerce && styles.commerceLinkText, { color: palette.blue }]}>
        {label}
      </Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: {
    padding: 14,
    borderRadius: 15,
    borderWidth: 1,
    shadowOpacity: 0.06,
    shadowRadius: 10,
    shadowOffset: { width: 0, height: 4 },
    elevation: 1,
  },
  commerceCard: { padding: 18, borderRadius: 24, elevation: 2 },
  head: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: 10, marginBottom: 12 },
  titles: { flex: 1 },
  title: { ...font.bold, fontSize: 14, lineHeight: 21 },
  commerceTitle: { fontSize: 17, lineHeight: 26 },
  subtitle: { ...font.regular, marginTop: 2, fontSize: 10, lineHeight: 15 },
  commerceSubtitle: { fontSize: 12, lineHeight: 20 },
  // As tall as a finger without making the head taller than its title.
  link: { marginVertical: -12, justifyContent: 'center', alignItems: 'flex-end' },
  linkText: { ...font.bold, fontSize: 10, lineHeight: 15 },
  commerceLinkText: { fontSize: 13, lineHeight: 20 },
});
