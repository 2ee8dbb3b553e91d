/*
 * Shows a promotion's picture with the buttons to choose, photograph, retry or remove it. It keeps
 * no state: the saved URL and the uploads come from the caller, and the buttons call the functions
 * that arrive with the uploads. An upload takes the place of the saved picture for as long as it
 * is in the list, whether it is running or has failed.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { Picture } from '@/ui/widgets/Picture';
import { photoCopy } from '../catalogue/catalogue.copy';
import type { useProductPhotos } from '../catalogue/useProductPhotos';
import { promotionPictureCopy } from './promotions.copy';

type PromotionPictureProps = {
  /**
   * The picture in the form. It is shown only while there is no upload.
   */
  url: string;
  /** Uploads of the promotion's picture, at most one at a time. */
  photos: ReturnType<typeof useProductPhotos>;
  /** Message that the required picture is missing. */
  fault: string | undefined;
};

/** The promotion's picture as customers will see it, or the one that is being uploaded. */
export function PromotionPicture({ url, photos, fault }: PromotionPictureProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const copy = promotionPictureCopy[language];
  const texts = photoCopy[language];
  const { uploads, isUploading, retry, drop, choose, takePhoto } = photos;
  // Undefined when the list is empty, in which case the saved picture and the choose buttons are
  // shown.
  const [upload] = uploads;
  const hasFailed = upload?.state === 'failed';
  // A failed upload hides the message about a missing picture, since it is the more pressing
  // problem. The general text steps in when the failure is undefined or an empty string.
  const error = hasFailed ? upload.failure || texts.failed : fault;
  // Shared by both pairs of buttons, which is why the row is divided in two. A running upload
  // disables them, so a second one cannot be started from here.
  const button = { kind: 'secondary', disabled: isUploading, style: inButtonRow(2) } as const;

  // A failed upload replaces the choose buttons with retry and remove, so the user has to deal
  // with it before picking another picture. Both need the upload itself, and hasFailed guarantees
  // that there is one.
  return (
    <View style={styles.group}>
      <View>
        <Picture
          uri={upload?.picture.uri ?? url}
          fallback={
            <>
              <Ionicons name="image-outline" size={34} color={theme.textTertiary} />
              <Text style={[styles.title, { color: theme.text }]}>{copy.none}</Text>
              <Text style={[styles.note, { color: theme.textSecondary }]}>{copy.hint}</Text>
            </>
          }
          style={[styles.picture, { backgroundColor: theme.surfaceSecondary }, upload && styles.pending]}
        />
        {isUploading && <ActivityIndicator size="large" color={theme.tint} style={StyleSheet.absoluteFill} />}
      </View>
      {hasFailed ? (
        <View style={buttonRow}>
          <Button {...button} icon="refresh" label={texts.retry} onPress={() => retry(upload)} />
          <Button {...button} icon="close" label={texts.remove} onPress={() => drop(upload)} />
        </View>
      ) : (
        <View style={buttonRow}>
          <Button
            {...button}
            icon="images-outline"
            label={isUploading ? texts.uploading : copy.choose}
            onPress={choose}
          />
          <Button {...button} icon="camera-outline" label={texts.takePhoto} onPress={takePhoto} />
        </View>
      )}
      {error && (
        <Text role="alert" style={[styles.note, { color: colors.error }]}>
          {error}
        </Text>
      )}
    </View>
  );
}

/**
 * The pending style also applies to a failed upload, so a dimmed picture means that it is not part
 * of the promotion yet.
 */
const styles = StyleSheet.create({
  group: { gap: 10 },
  picture: { width: '100%', height: 180, gap: 4, paddingHorizontal: 16, borderRadius: 20 },
  pending: { opacity: 0.45 },
  title: { ...font.semibold, textAlign: 'center', fontSize: 15, lineHeight: 25 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
