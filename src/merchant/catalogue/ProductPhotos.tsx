/*
 * Shows a product's photos in a sideways strip, with buttons to choose or take more. Photos of the
 * form and uploads under way use the same tile and differ in caption and buttons. No state is held
 * here: taps on a photo go to the callbacks, those on an upload to the `uploads` object, and the
 * strip changes when new props come back. Both kinds count towards the same limit, at which the
 * two buttons are disabled.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { Picture } from '@/ui/widgets/Picture';
import { photoCopy } from './catalogue.copy';
import { MAX_PHOTOS } from './productForm';
import type { PhotoUpload, useProductPhotos } from './useProductPhotos';

type ProductPhotosProps = {
  /**
   * The order has a meaning, as the first one is the main picture. The URLs serve as keys, so none
   * may occur twice.
   */
  photos: string[];
  /**
   * What the hook returns: the list of uploads as well as the functions that start, retry and drop
   * them.
   */
  uploads: ReturnType<typeof useProductPhotos>;
  fault: string | undefined;
  onPutFirst: (url: string) => void;
  onRemove: (url: string) => void;
};

/** Photos of a product, of which the first is its main picture, followed by those that are still being uploaded. */
export function ProductPhotos({ photos, uploads, fault, onPutFirst, onRemove }: ProductPhotosProps) {
  const { language } = useI18n();
  const { theme, colors } = useTheme();
  const copy = photoCopy[language];
  // An upload takes a place before it is finished, and a failed one keeps its place until it is
  // dropped, because a retry may still turn it into a photo. If the limit were five, three photos
  // and two uploads would be full.
  const isFull = photos.length + uploads.uploads.length >= MAX_PHOTOS;
  const isEmpty = photos.length + uploads.uploads.length === 0;
  // Shared by both buttons, so that they are disabled together. `as const` keeps `kind` a literal
  // type instead of any string.
  const button = { kind: 'secondary', disabled: isFull, style: inButtonRow(2) } as const;
  const hint = isFull ? copy.full : copy.hint;

  // The first photo has no star, being the main picture already. The others carry their position
  // in the label, counted from 1, so that a screen reader can tell the buttons of one photo from
  // those of the next.
  return (
    <View style={styles.photos}>
      {!isEmpty && (
        <SteadyScroll horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
          {photos.map((url, index) => (
            <Tile key={url} uri={url} caption={index === 0 ? copy.primary : copy.other} isFirst={index === 0}>
              {index > 0 && (
                <TileButton
                  icon="star-outline"
                  label={`${copy.setAsPrimary} ${index + 1}`}
                  onPress={() => onPutFirst(url)}
                />
              )}
              <TileButton icon="trash-outline" label={`${copy.remove} ${index + 1}`} onPress={() => onRemove(url)} />
            </Tile>
          ))}
          {uploads.uploads.map((upload) => (
            <UploadTile key={upload.id} upload={upload} onRetry={uploads.retry} onDrop={uploads.drop} />
          ))}
        </SteadyScroll>
      )}
      <View style={buttonRow}>
        <Button
          {...button}
          icon="images-outline"
          label={isEmpty ? copy.addImages : copy.addMoreImages}
          onPress={uploads.choose}
        />
        <Button {...button} icon="camera-outline" label={copy.takePhoto} onPress={uploads.takePhoto} />
      </View>
      {fault && (
        <Text role="alert" style={[styles.note, { color: colors.error }]}>
          {fault}
        </Text>
      )}
      <Text style={[styles.note, { color: theme.textSecondary }]}>{hint}</Text>
    </View>
  );
}

type UploadTileProps = {
  upload: PhotoUpload;
  /**
   * May return a promise; the tile does not wait for it.
   */
  onRetry: (upload: PhotoUpload) => unknown;
  onDrop: (upload: PhotoUpload) => void;
};

/**
 * Shows an upload with the picture that is being sent, as there is no URL in the form yet.
 * Retrying is offered after a failure, dropping in every state.
 */
function UploadTile({ upload, onRetry, onDrop }: UploadTileProps) {
  const { language } = useI18n();
  const copy = photoCopy[language];
  const { state, failure, picture } = upload;
  // Keyed by state, so a new state needs a caption here. `||` rather than `??` makes an empty
  // failure text fall back to the general one too.
  const captions = { waiting: copy.waiting, sending: copy.uploading, failed: failure || copy.failed };
  return (
    <Tile uri={picture.uri} caption={captions[state]} isPending isFailed={state === 'failed'}>
      {state === 'failed' && <TileButton icon="refresh" label={copy.retry} onPress={() => onRetry(upload)} />}
      <TileButton icon="close" label={copy.remove} onPress={() => onDrop(upload)} />
    </Tile>
  );
}

type TileProps = {
  uri: string;
  caption: string;
  isFirst?: boolean;
  isPending?: boolean;
  /**
   * Goes together with `isPending`: the picture stays faded while the spinner disappears.
   */
  isFailed?: boolean;
  children: ReactNode;
};

/**
 * The frame around a photo or an upload. A pending tile is a live region, so that a change of its
 * caption, say from sending to failed, is read out without the user going back to it. A failed
 * tile allows four lines, as its caption may be a whole reason.
 */
function Tile({ uri, caption, isFirst = false, isPending = false, isFailed = false, children }: TileProps) {
  const { theme, colors } = useTheme();
  // A failure outranks the main picture's colour.
  const ink = isFailed ? colors.error : isFirst ? theme.tint : theme.textSecondary;
  return (
    <View
      accessibilityLiveRegion={isPending ? 'polite' : 'none'}
      style={[
        styles.tile,
        { backgroundColor: theme.surfaceSecondary, borderColor: isFirst ? theme.tint : theme.border },
      ]}
    >
      <View>
        <Picture
          uri={uri}
          fallback={<Ionicons name="image-outline" size={28} color={theme.textTertiary} />}
          style={[styles.picture, isPending && styles.pending]}
        />
        {isPending && !isFailed && <ActivityIndicator color={theme.tint} style={StyleSheet.absoluteFill} />}
      </View>
      <Text numberOfLines={isFailed ? 4 : 1} style={[styles.caption, { color: ink }]}>
        {caption}
      </Text>
      <View style={styles.buttons}>{children}</View>
    </View>
  );
}

type TileButtonProps = { icon: IconName; label: string; onPress: () => unknown };

/**
 * The button shows an icon without text, so `label` is what a screen reader has to go by.
 */
function TileButton({ icon, label, onPress }: TileButtonProps) {
  const { theme } = useTheme();
  return (
    <ActionPressable label={label} onPress={onPress} style={styles.button}>
      <Ionicons name={icon} size={20} color={theme.text} />
    </ActionPressable>
  );
}

/**
 * The automatic top margin pushes the buttons to the foot of the tile, so they line up along the
 * strip although captions differ in height.
 */
const styles = StyleSheet.create({
  photos: { gap: 12 },
  strip: { gap: 10 },
  tile: { width: 136, gap: 4, padding: 6, borderWidth: 1, borderRadius: 18 },
  picture: { width: '100%', aspectRatio: 1.3, borderRadius: 13 },
  pending: { opacity: 0.45 },
  caption: { ...font.medium, fontSize: 12, lineHeight: 19 },
  buttons: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 'auto' },
  button: { alignItems: 'center', justifyContent: 'center' },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
