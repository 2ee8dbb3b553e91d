/*
 * Stacks an optional title and hint above a group of fields, with one even gap between all parts.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';

/** A group of fields. It needs no title where the title of the page says enough. */
export function RegistrationSection({ title, hint, children }: { title?: string; hint?: string; children: ReactNode }) {
  const { theme } = useTheme();
  // The heading box is drawn only if it has something in it. An empty box would still count as a
  // child of the section and push the fields down by its gap of 16. Title and hint are tested
  // again inside, since either may come alone.
  return (
    <View style={styles.section}>
      {Boolean(title || hint) && (
        <View style={styles.heading}>
          {title ? (
            <Text role="heading" style={[styles.title, { color: theme.text }]}>
              {title}
            </Text>
          ) : null}
          {hint ? <Text style={[styles.hint, { color: theme.textSecondary }]}>{hint}</Text> : null}
        </View>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 16 },
  heading: { gap: 4 },
  title: { ...font.bold, fontSize: 18, lineHeight: 28 },
  hint: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
