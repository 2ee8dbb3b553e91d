/*
 * Previews how the store looks and lets the merchant replace its logo and cover. `choose` starts
 * an upload for one of the two places, and while it runs the picked file is shown there straight
 * from the device. Afterwards the address in `store` counts again, which holds the new picture if
 * the upload succeeded. A failure brings a notice whose button hands the same upload to `retry`,
 * so the picture need not be picked again.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { StorePicture } from '@/business/catalogue/productImage';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { Picture } from '@/ui/widgets/Picture';
import { storeCopy } from './profile.copy';
import { businessIdentityOf, type StoreProfile } from './storeProfile';
import type { useStorePictures } from './useStorePictures';

type BrandCardProps = {
  store: StoreProfile;
  /**
   * Typed by the hook itself, so a change to what `useStorePictures` returns shows up here when
   * types are checked.
   */
  pictures: ReturnType<typeof useStorePictures>;
  /**
   * True while an uploaded picture still waits for the store to be saved; uploading alone does not
   * finish the change.
   */
  isPictureUnsaved: boolean;
};

/** The store's logo, cover and name with the unsaved changes, as customers will see them. */
export function BrandCard({ store, pictures, isPictureUnsaved }: BrandCardProps) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const copy = storeCopy[language];
  // `upload` can outlast the transfer, since its `failure` is read once it has ended. That is why
  // the code below asks for `isUploading` as well before it treats a place as busy.
  const { upload, isUploading, choose, retry } = pictures;
  const small = [styles.small, { color: theme.textSecondary }];
  // One upload runs at a time. While the logo is on its way, its button is busy and the cover's is
  // disabled; both are free again when `isUploading` turns false, also after a failure.
  const update = (place: StorePicture) => ({
    kind: 'secondary' as const,
    disabled: isUploading && upload?.place !== place,
    busy: isUploading && upload?.place === place,
    onPress: () => choose(place),
    style: inButtonRow(2),
  });
  // A picture whose upload failed is not shown, since it would not be saved.
  const shown = (place: StorePicture, url: string) =>
    isUploading && upload?.place === place ? upload.picture.uri : url;

  return (
    <Card title={copy.storeSynopsis}>
      <View>
        <Picture
          uri={shown('cover', store.imageUrl)}
          fallback={<Ionicons name="images-outline" size={34} color={theme.textTertiary} />}
          style={[styles.cover, { backgroundColor: theme.surfaceSecondary }]}
        />
        <Picture
          uri={shown('logo', store.logoUrl)}
          fallback={<Ionicons name="storefront-outline" size={28} color={theme.textTertiary} />}
          style={[styles.logo, { backgroundColor: theme.surfaceSecondary, borderColor: theme.card }]}
        />
        {isUploading && <ActivityIndicator size="large" color={theme.tint} style={StyleSheet.absoluteFill} />}
      </View>
      <View>
        <Text style={[styles.name, { color: theme.text }]}>{store.name.trim() || copy.storeCard}</Text>
        <Text style={small}>{businessIdentityOf(store, language) || copy.storeSection}</Text>
      </View>
      {upload?.failure && (
        <FailureNotice title={upload.failure} retry={t('common.retry')} onRetry={() => retry(upload)} />
      )}
      {isPictureUnsaved && (
        <Text accessibilityLiveRegion="polite" style={small}>
          {copy.uploadDone}
        </Text>
      )}
      <View style={buttonRow}>
        <Button {...update('logo')} icon="camera-outline" label={copy.uploadLogo} />
        <Button {...update('cover')} icon="image-outline" label={copy.uploadCover} />
      </View>
    </Card>
  );
}

/**
 * Used for the size and for the overlap: a top margin of -76 / 2 = -38 pulls the upper half of the
 * logo over the cover. The border in the card's colour sets it off from the picture.
 */
const LOGO = 76;

const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: 2.25, borderRadius: 18 },
  logo: {
    width: LOGO,
    height: LOGO,
    marginTop: -LOGO / 2,
    marginStart: spacing.lg,
    borderWidth: 4,
    borderRadius: 22,
  },
  name: { ...font.bold, fontSize: 18, lineHeight: 29 },
  small: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
