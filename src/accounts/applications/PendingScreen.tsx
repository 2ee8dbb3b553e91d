import Ionicons from '@expo/vector-icons/Ionicons';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { z } from 'zod';
import { useAuth } from '@/core/auth/AuthProvider';
import { useFormDraft } from '@/core/formDraft';
import type { Language } from '@/core/market';
import { pause } from '@/core/pause';
import type { MobileSession } from '@/core/session/record';
import { signedInSession } from '@/core/session/revision';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { confirmPremiumLogout, premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { signUpRoute } from '../auth/signUpRoutes';
import { ApplicantStatusDocuments } from './ApplicantStatusDocuments';
import { applicantCopy, applicantDocumentLabel } from './applicant.copy';
import type { OwnApplication } from './applications';
import { useOwnApplication, useReapply, useUploadDocument } from './applications.queries';
import type { ApplicationDocument } from './documents';
import { DocumentRefused, openApplicationDocument } from './documents.api';
import { withPickedDocument } from './withPickedDocument';

/** Longest wait for the sign-out before the sign-up opens: the route guard has closed this screen by then. */
const LONGEST_SIGN_OUT_MS = 1000;

/** Shows an applicant how the application stands, until it is approved. */
export function PendingScreen() {
  const { user, refreshProfileInTurn, logout } = useAuth();
  const { language, t } = useI18n();
  const copy = applicantCopy[language];
  const application = useOwnApplication();
  const { data } = application;

  async function refresh() {
    // Without a verdict of the server the route guard takes over, and whoever has been let in is led on.
    const isAnswered = await refreshProfileInTurn().then(
      () => true,
      () => false,
    );
    const session = signedInSession();
    if (!isAnswered || !session || session.accountStatus === 'ACTIVE') return;
    const { data: now, isError } = await application.refetch();
    if (isError) return;
    // The button stands below the documents, from where the card with this sentence is not in view.
    if (now?.status === 'APPROVED') premiumToast(copy.approvedHint, 'info');
    else if (JSON.stringify(now) === JSON.stringify(data)) premiumToast(copy.unchanged, 'info');
  }

  /** The draft is continued by whoever knows its email and password, and that is asked in the sign-up. */
  async function continueDraft() {
    const route = signUpRoute(user?.role ?? '');
    // The phone is signed out at once. A slow server hears of it while the person is typing already.
    await Promise.race([logout().catch(() => undefined), pause(LONGEST_SIGN_OUT_MS)]);
    if (route) router.replace(route);
  }

  return (
    <Page heading={<Heading title={titleOf(data, user, language)} />} width="form" onRefresh={refresh}>
      <ReadView read={application} failure={{ title: copy.failed }}>
        {(own) => own && <Application application={own} onContinue={continueDraft} />}
      </ReadView>
      <Button label={copy.refresh} icon="refresh" onPress={refresh} />
      <Button
        kind="secondary"
        label={copy.signOut}
        icon="log-out-outline"
        onPress={() => confirmPremiumLogout(logout)}
      />
      {/* Whoever has applied for the wrong role needs the email address for another application. */}
      <Button
        kind="secondary"
        label={t('settings.deleteAccount')}
        icon="trash-outline"
        onPress={() => openScreen('/legal/delete-account')}
      />
    </Page>
  );
}

function titleOf(application: OwnApplication | null | undefined, user: MobileSession | null, language: Language) {
  const copy = applicantCopy[language];
  const titles = { DRAFT: copy.draft, PENDING: copy.pending, APPROVED: copy.approved, REJECTED: copy.rejected };
  if (application) return titles[application.status];
  // Some accounts wait for their approval without an application.
  return application === null && user?.accountStatus === 'PENDING' ? copy.pending : copy.title;
}

const noReason = () => '';

type ApplicationProps = { application: OwnApplication; onContinue: () => unknown };

function Application({ application, onContinue }: ApplicationProps) {
  const { user } = useAuth();
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = applicantCopy[language];
  const tell = useFailureDialog();
  const isStillHere = useIsStillHere();
  const upload = useUploadDocument();
  const reapply = useReapply();
  const { status, applicantName } = application;
  // A new application does not hold why the last one was rejected, which is what to correct in it.
  const [lastReason, keepReason] = useFormDraft('why the last application was rejected', noReason, z.string());
  const rejectionReason = application.rejectionReason ?? lastReason;

  async function attach(documentType: string) {
    try {
      await withPickedDocument((file) => upload.mutateAsync({ application, documentType, file }));
    } catch (error) {
      tell(copy.upload, error, {
        explain: (reason) => (reason instanceof DocumentRefused ? copy.fileRefused : undefined),
      });
    }
  }

  async function open(document: ApplicationDocument) {
    if (!user) return;
    await openApplicationDocument(user, document, isStillHere).catch(() => {
      premiumAlert(applicantDocumentLabel(document.type, language), copy.notOpened, undefined, { variant: 'error' });
    });
  }

  async function applyAgain() {
    keepReason(() => rejectionReason);
    await reapply.mutateAsync(application).catch((error) => tell(copy.reapply, error));
  }

  const hint = [styles.hint, { color: theme.textSecondary }];
  return (
    <>
      <Card title={applicantName}>
        {rejectionReason && <Text style={[styles.hint, { color: theme.text }]}>{rejectionReason}</Text>}
        {/* The session may stay an applicant's until the next sign-in. */}
        {status === 'APPROVED' && <Text style={hint}>{copy.approvedHint}</Text>}
        {status === 'REJECTED' && (
          <>
            <Text style={hint}>{copy.reapplyHint}</Text>
            <Button label={copy.reapply} onPress={applyAgain} />
          </>
        )}
        {status === 'DRAFT' && (
          <>
            <Text style={hint}>{copy.continueHint}</Text>
            <Button kind="secondary" label={copy.continueDraft} onPress={onContinue} />
          </>
        )}
      </Card>
      <ApplicantStatusDocuments application={application} onUpload={attach} onOpen={open} />
    </>
  );
}

function Heading({ title }: { title: string }) {
  const { theme } = useTheme();
  return (
    <View style={styles.heading}>
      <View style={[styles.badge, { backgroundColor: `${theme.tint}18` }]}>
        <Ionicons name="hourglass-outline" size={36} color={theme.tint} />
      </View>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { alignItems: 'center', gap: 16, paddingVertical: 16 },
  badge: { width: 80, height: 80, borderRadius: 40, alignItems: 'center', justifyContent: 'center' },
  title: { ...font.bold, fontSize: 22, lineHeight: 35, textAlign: 'center' },
  hint: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
