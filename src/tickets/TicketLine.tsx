/*
 * Draws the text of tickets in two ways: TicketLine for lines that the app puts together,
 * WrittenText for words that a person typed. Both share one base style.
 */
import { StyleSheet } from 'react-native';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { withWholeNumbers } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

export function TicketLine({ text, quiet = false, copyable }: { text: string; quiet?: boolean; copyable?: boolean }) {
  const { theme } = useTheme();
  const style = [styles.text, { color: quiet ? theme.textSecondary : theme.text }];
  // Returns before copyable is read, so that prop matters only for lines that are not quiet.
  if (quiet) return <DottedText style={style}>{text}</DottedText>;
  return (
    <Text selectable={copyable} style={style}>
      {text}
    </Text>
  );
}

/** What somebody has written. Links and numbers can be copied from it, without invisible marks around them. */
export function WrittenText({ text }: { text: string }) {
  const { theme } = useTheme();
  return (
    <Text selectable style={[styles.text, styles.written, { color: theme.text }]}>
      {withWholeNumbers(text)}
    </Text>
  );
}

/**
 * With 'auto' the direction follows the written words, not the app's language.
 */
const styles = StyleSheet.create({
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
  written: { writingDirection: 'auto' },
});
