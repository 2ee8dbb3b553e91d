import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Card } from '../../controls/Card';
import { Text } from '../../controls/Text';
import { font } from '../../theme/fonts';
import { ActionPressable } from '../../widgets/ActionPressable';
import { useV2Look } from './useV2Look';

type V2SectionProps = {
  title?: string;
  /** Shown only together with a title, as is the action. */
  subtitle?: string;
  action?: ReactNode;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export function V2Section({ title, subtitle, action, style, children }: V2SectionProps) {
  const { palette } = useV2Look();
  const { commerce } = palette;
  const colors = { backgroundColor: palette.card, borderColor: palette.border, shadowColor: palette.shadow };
  return (
    <Card
      title={title}
      subtitle={subtitle}
      action={action}
      style={style}
      look={{
        frame: { ...styles.card, ...(commerce && styles.commerceCard), ...colors },
        head: styles.head,
        title: { ...(commerce ? styles.commerceTitle : styles.title), color: palette.text },
        subtitle: { ...(commerce ? styles.commerceSubtitle : styles.subtitle), color: palette.muted },
      }}
    >
      {children}
    </Card>
  );
}

/** Link from a section that shows the first few rows to the full list. */
export function SectionLink({
  label,
  spokenLabel = label,
  onPress,
}: {
  label: string;
  /** Text for screen readers, where the label alone does not tell what the link is for. */
  spokenLabel?: string;
  onPress: () => unknown;
}) {
  const { palette } = useV2Look();
  return (
    <ActionPressable label={spokenLabel} role="link" onPress={onPress} style={styles.link}>
      <Text style={[styles.linkText, palette.commerce && styles.commerceLinkText, { color: palette.blueText }]}>
        {label}
      </Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: {
    padding: 14,
    borderRadius: 15,
    shadowOpacity: 0.06,
    shadowRadius: 10,
    shadowOffset: { width: 0, height: 4 },
    elevation: 1,
  },
  commerceCard: { padding: 18, borderRadius: 24, elevation: 2 },
  head: { marginBottom: 12 },
  title: { ...font.bold, fontSize: 14, lineHeight: 21 },
  commerceTitle: { ...font.bold, fontSize: 17, lineHeight: 26 },
  subtitle: { ...font.regular, fontSize: 10, lineHeight: 15 },
  commerceSubtitle: { ...font.regular, fontSize: 12, lineHeight: 20 },
  // The negative margin makes the link tall enough to press without making the heading taller.
  link: { marginVertical: -12, justifyContent: 'center', alignItems: 'flex-end' },
  linkText: { ...font.bold, fontSize: 10, lineHeight: 15 },
  commerceLinkText: { fontSize: 13, lineHeight: 20 },
});
