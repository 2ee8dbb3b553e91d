/*
 * Renders the notice that closes a sign-up: an icon tile, a title and a body in the current
 * language, and a button to the sign-in page. The role chooses between two sets of texts and
 * travels on to the sign-in as a route parameter.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Text } from '../../controls/Text';
import { useI18n } from '../../language/I18nProvider';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { RegistrationButton } from './RegistrationButton';
import { type RegistrationRole, registrationCopy } from './registrationCopy';

/** Shown once the application has been sent. */
export function RegistrationPending({ role }: { role: RegistrationRole }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = registrationCopy(language);
  // The tenant has a title and a body of its own. Any other role, such as the merchant, gets the
  // common pair.
  const isTenant = role === 'tenant';

  // The digits after `theme.tint` add an alpha channel, so the tint has to be a six-digit hex
  // colour: `18` is about 9 % and `45` about 27 % opacity. `replace` puts the sign-in in the place
  // of this screen, so that going back from there does not return to the notice.
  return (
    <View style={styles.notice}>
      <View style={[styles.tile, { backgroundColor: `${theme.tint}18`, borderColor: `${theme.tint}45` }]}>
        <Ionicons name="time-outline" size={34} color={theme.tint} />
      </View>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {isTenant ? text.tenantPendingTitle : text.pendingTitle}
      </Text>
      <Text style={[styles.body, { color: theme.textSecondary }]}>
        {isTenant ? text.tenantPendingBody : text.pendingBody}
      </Text>
      <RegistrationButton
        secondary
        label={text.signIn}
        onPress={() => router.replace({ pathname: '/(auth)/login', params: { role } })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', gap: 16 },
  tile: { width: 72, height: 72, borderWidth: 1, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  title: { ...font.bold, fontSize: 22, lineHeight: 34, textAlign: 'center' },
  body: { ...font.regular, maxWidth: 520, fontSize: 14, lineHeight: 23, textAlign: 'center' },
});
