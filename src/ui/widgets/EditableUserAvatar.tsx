/*
 * Shows the signed-in user's photo as a button that opens a menu for replacing or removing it.
 * Both entries pass through one press guard into changePhoto, which runs the given sender,
 * refreshes the profile, informs the caller and then reports success. The sender's result steers
 * this path: a string is the new URL, null means removed, and undefined means nothing was done and
 * ends it silently. The session is read just before sending, not when the menu opens.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { ApiError } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { deleteCurrentUserAvatar, uploadCurrentUserAvatar } from '@/core/session/profileAvatar';
import { signedInSession } from '@/core/session/revision';
import { isRefusal } from '../commands/commandFailure';
import { useFailureDialog } from '../commands/useFailureDialog';
import { Text } from '../controls/Text';
import { type PremiumDialogButton, premiumAlert } from '../dialogs/premiumDialog';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { inkOnTint } from '../theme/palettes';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';
import { type AvatarText, avatarLabel } from './avatarLabel';
import { withChosenPhoto } from './chosenPhoto';
import { avatarRadius, UserAvatar } from './UserAvatar';
import { useSinglePress } from './useSinglePress';

type EditableUserAvatarProps = {
  size?: number;
  showLabel?: boolean;
  /** Called with the URL of the new photo, or with null after the photo was removed. */
  onChanged?: (avatarUrl: string | null) => void;
};

/** Photo of the signed-in user. A press lets them change or remove it. */
export function EditableUserAvatar({ size = 88, showLabel = true, onChanged }: EditableUserAvatarProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { user, refreshProfileInTurn } = useAuth();
  // One guard serves both actions, so its busy flag covers an upload and a removal alike. It
  // drives the spinners, the veil and the label.
  const { onPress: change, busy } = useSinglePress(changePhoto);
  const tellFailure = useFailureDialog();
  const text = (key: AvatarText) => avatarLabel(language, key);
  // In proportion to the photo, as it would cover the initials of a small one.
  const badge = Math.round(size * 0.39);
  // With the default size of 88 the badge is round(34.32) = 34 and the icon round(15.98) = 16.
  const icon = Math.round(badge * 0.47);

  function openMenu() {
    const remove: PremiumDialogButton = {
      text: text('removePhoto'),
      style: 'destructive',
      // The promise can be dropped because changePhoto catches the sender's errors and reports
      // them itself.
      onPress: () => void change(removePhoto, 'photoRemoved'),
    };
    const buttons: PremiumDialogButton[] = [
      { text: text('chooseGallery'), onPress: () => void change(choosePhoto, 'photoUpdated') },
      ...(user?.avatarUrl ? [remove] : []),
      { text: text('cancel'), style: 'cancel' },
    ];
    premiumAlert(text('profilePhoto'), undefined, buttons, { variant: 'info', icon: 'camera-outline' });
  }

  /** Uploads a photo and returns its URL, or undefined if the user has not chosen one. */
  async function choosePhoto(): Promise<string | undefined> {
    // If nobody is signed in any more, the file is not sent and the result is undefined, the same
    // quiet end as when no photo was chosen.
    return withChosenPhoto(async (file) => {
      // The session may have changed while the user was choosing a photo.
      const session = signedInSession();
      return session ? uploadCurrentUserAvatar(session, language, file) : undefined;
    });
  }

  async function removePhoto(): Promise<null | undefined> {
    const session = signedInSession();
    // Checked again although the menu offers removal only for an existing photo: the session may
    // have changed while the menu was open. Returning undefined then avoids both a needless
    // request and a false success message.
    if (!session?.avatarUrl) return undefined;
    await deleteCurrentUserAvatar(session, language);
    return null;
  }

  // Takes the sender as an argument so that uploading and removing share the same handling of
  // errors, refresh and success. The key in done names the success text.
  async function changePhoto(send: () => Promise<string | null | undefined>, done: AvatarText): Promise<void> {
    let avatarUrl: string | null | undefined;
    try {
      avatarUrl = await send();
    } catch (error) {
      // A refusal gets a text chosen by its status. Other errors, such as a lost connection, go to
      // the shared failure dialog, which can say that the outcome is not confirmed.
      if (isRefusal(error)) premiumAlert(text(failureText(error)), undefined, undefined, { variant: 'error' });
      else tellFailure(text('profilePhoto'), error);
      return;
    }
    // Compared strictly with undefined, because null stands for a successful removal and has to
    // reach the refresh and the callback below.
    if (avatarUrl === undefined) return;
    // The photo is already stored, so a failure to read the profile again is not reported as a failed upload.
    await refreshProfileInTurn().catch(() => undefined);
    // Called after the refresh has settled, so after a successful one the caller already finds the
    // new state in the session. If the refresh failed, the argument is still right, as it comes
    // from the sender.
    onChanged?.(avatarUrl);
    premiumAlert(text(done), undefined, undefined, { variant: 'success' });
  }

  return (
    <View style={styles.column}>
      <ActionPressable label={text('changePhoto')} disabled={!user} busy={busy} onPress={openMenu}>
        <UserAvatar size={size} />
        {busy && (
          <View style={[styles.veil, { borderRadius: avatarRadius(size) }]}>
            <ActivityIndicator color={theme.tint} />
          </View>
        )}
        <View
          style={[
            styles.badge,
            { width: badge, height: badge, borderRadius: badge / 2 },
            { backgroundColor: theme.tint, borderColor: theme.background },
          ]}
        >
          {busy ? (
            <ActivityIndicator size={icon} color={inkOnTint(theme)} />
          ) : (
            <Ionicons name="camera-outline" size={icon} color={inkOnTint(theme)} />
          )}
        </View>
      </ActionPressable>
      {showLabel && (
        <Text style={[styles.label, { color: theme.textSecondary }]}>
          {text(busy ? 'uploadingPhoto' : 'changePhoto')}
        </Text>
      )}
    </View>
  );
}

function failureText(error: unknown): AvatarText {
  // Only an ApiError carries a status; without one the general text is used.
  const status = error instanceof ApiError ? error.status : undefined;
  if (status === 413) return 'tooLarge';
  return status === 415 ? 'unsupported' : 'updateFailed';
}

/**
 * The badge is placed with end and not right, so it changes sides in right-to-left layouts. Its
 * negative offsets let it stick out 6 points beyond the photo.
 */
const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 10 },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.42)',
  },
  badge: {
    position: 'absolute',
    end: -6,
    bottom: -6,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 3,
  },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});
