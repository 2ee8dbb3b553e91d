/*
 * Draws the rounded card at the top of a report screen, with a back button, the title and an
 * optional control in one row, then the subtitle and any notes. It has no state and does not read
 * the theme.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { BackButton } from '@/ui/widgets/BackButton';

type ReportHeaderProps = {
  title: string;
  subtitle: string;
  /** Control beside the title. */
  action?: ReactNode;
  /** Lines below the subtitle, such as the period or the time of the last update. */
  notes?: string[];
};

/** Header of a screen with figures. It is dark in the light theme too. */
export function ReportHeader({ title, subtitle, action, notes = [] }: ReportHeaderProps) {
  // The text of a note is its key, so two notes on one screen must not be equal. Without notes the
  // default empty list draws nothing.
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <BackButton home="/(merchant)" style={styles.back} />
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {action}
      </View>
      <Text style={styles.subtitle}>{subtitle}</Text>
      {notes.map((note) => (
        <View key={note} style={styles.note}>
          <Text style={styles.noteText}>{note}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * The colours are fixed because the background is dark in both themes, and text in the light
 * theme's colour would be hard to read on it. The title takes the free width and so pushes the
 * control to the end of the row. A note is as wide as its text, but wraps at the width of the
 * card.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm, padding: spacing.lg, borderRadius: borderRadius.xl, backgroundColor: commerceBrand.night },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  back: { borderWidth: 0 },
  title: { ...font.bold, flex: 1, color: '#FFFFFF', fontSize: 22, lineHeight: 34 },
  subtitle: { ...font.regular, color: '#C7D7EE', fontSize: 14, lineHeight: 23 },
  note: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: spacing.md,
    paddingVertical: 6,
    borderRadius: borderRadius.sm,
    backgroundColor: '#FFFFFF1A',
  },
  noteText: { ...font.medium, color: '#FFFFFF', fontSize: 12, lineHeight: 19 },
});
