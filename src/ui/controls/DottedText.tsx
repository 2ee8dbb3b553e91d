import { StyleSheet, View } from 'react-native';
import { Text, type TextProps } from './Text';

type DottedTextProps = Pick<TextProps, 'style'> & { children: string };

/**
 * Short texts that are joined by " · " or " • ". Where one of them begins a new line, its dot is left out: each has a
 * dot in front, which lies outside the frame at the start of a line.
 */
export function DottedText({ style, children }: DottedTextProps) {
  const dot = children.includes(' • ') ? '•' : '·';
  const texts = children.split(` ${dot} `);
  if (texts.length === 1) return <Text style={style}>{children}</Text>;
  return (
    <View style={styles.frame}>
      <View style={styles.row}>
        {texts.map((text, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two texts may be the same, and they never change places.
          <View key={index} style={styles.part}>
            <Text aria-hidden style={[style, styles.dot]}>
              {dot}
            </Text>
            <Text style={[style, styles.text]}>{text}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const DOT = 12;

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  row: { flexDirection: 'row', flexWrap: 'wrap', marginStart: -DOT },
  part: { flexDirection: 'row', maxWidth: '100%' },
  dot: { flexShrink: 0, width: DOT, textAlign: 'center' },
  text: { flexShrink: 1 },
});
