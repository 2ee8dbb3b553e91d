import type { ComponentRef, ReactNode, Ref } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { isOneWord } from '../locale/locale';
import { type CardLook, useLook } from './look';
import { Text } from './Text';

export type CardProps = ViewProps & {
  title?: string;
  /** Lets the screen move the focus of a screen reader to the title. */
  titleRef?: Ref<ComponentRef<typeof Text>>;
  /** Shown only together with a title, as is the action. */
  subtitle?: string;
  action?: ReactNode;
  /** For one of many cards, such as one setting of a list. */
  small?: boolean;
  /** Replaces the look of the workspace. */
  look?: CardLook;
};

export function Card({ title, titleRef, subtitle, action, small = false, look, style, children, ...view }: CardProps) {
  const { card } = useLook();
  const shown = look ?? card;
  const own = small ? shown.small : undefined;
  return (
    <View {...view} style={[styles.card, shown.frame, own?.frame, style]}>
      {title ? (
        <View style={[styles.head, shown.head]}>
          <View style={[styles.titles, isOneWord(title) && styles.reference]}>
            <Text ref={titleRef} role="heading" fits={isOneWord(title)} style={[shown.title, own?.title]}>
              {title}
            </Text>
            {subtitle ? (
              <Text fits={isOneWord(subtitle)} style={shown.subtitle}>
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

const styles = StyleSheet.create({
  card: { borderWidth: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 10 },
  titles: { flexGrow: 1, flexShrink: 1, flexBasis: 100, gap: 2 },
  // A reference shrinks to fit its line. Before it is too small to read, the action moves below it.
  reference: { flexBasis: 150 },
});
