import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps, ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { CodText } from '@/ui/kits/cod/CodParts';
import { codStyles, useCodUI } from '@/ui/kits/cod/useCodUI';
import { lightTint } from '@/ui/kits/v2/palette';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { ReadView } from '@/ui/reads/ReadView';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { type CentralGateway, centralCheckoutReady } from '../centralGateway';
import type { useCentralGateway } from '../gateway.queries';
import { PaymentDisclosure } from '../PaymentProgress';
import { isTestRecord, SandboxNotice } from './SandboxNotice';
import { shamCashCopy } from './shamCash.copy';

const WIDE = 768;
export const useIsWide = () => useWindowDimensions().width >= WIDE;

type WalletPageProps = Pick<ComponentProps<typeof V2Page>, 'subtitle' | 'hideBack' | 'notificationRoute' | 'right'> & {
  hero: { icon: IconName; title: string; text: string };
  gateway: ReturnType<typeof useCentralGateway>;
  /** Explains to this role what it means that the wallet is not ready. */
  notReady: string;
  children: (gateway: CentralGateway) => ReactNode;
};

/**
 * The page around every role's view of the platform's wallet: header, introduction, notices and the states of the read.
 */
export function WalletPage({ hero, gateway, notReady, children, ...header }: WalletPageProps) {
  const { palette, language } = useCodUI();
  const copy = shamCashCopy[language];
  return (
    <V2Page {...header} title={copy.shamCash} width="column" onRefresh={gateway.refetch}>
      <V2Section>
        <View style={styles.hero}>
          <View style={[styles.icon, { backgroundColor: lightTint(palette.blue) }]}>
            <Ionicons name={hero.icon} size={26} color={palette.blue} />
          </View>
          <View style={styles.texts}>
            <Text role="heading" style={[codStyles.title, { color: palette.text }]}>
              {hero.title}
            </Text>
            <CodText muted>{hero.text}</CodText>
          </View>
        </View>
      </V2Section>
      <ReadView
        read={gateway}
        loading={<Loading />}
        failure={{
          title: copy.financialRecordsAreUnavailable,
          body: copy.checkYourConnectionAndAccessPermissionsThenRefreshTheRecords,
        }}
      >
        {(record) => (
          <>
            <SandboxNotice gateway={record} />
            {!isTestRecord(record) && !centralCheckoutReady(record) && (
              <PaymentDisclosure title={copy.electronicCollectionIsNotActive} body={notReady} />
            )}
            {children(record)}
          </>
        )}
      </ReadView>
    </V2Page>
  );
}

function Loading() {
  const { palette, language } = useCodUI();
  return (
    <View role="status" style={styles.loading}>
      <ActivityIndicator size="large" color={palette.blue} />
      <CodText muted>{shamCashCopy[language].loadingFinancialRecords}</CodText>
      <Skeleton height={96} radius={22} />
      <Skeleton height={96} radius={22} />
    </View>
  );
}

type SectionBarProps<Section extends string> = {
  sections: { id: Section; title: string }[];
  section: Section;
  onSection: (section: Section) => void;
};

export function SectionBar<Section extends string>({ sections, section, onSection }: SectionBarProps<Section>) {
  const isWide = useIsWide();
  return (
    <ChipRow>
      {sections.map(({ id, title }) => (
        <Chip
          key={id}
          role="tab"
          label={title}
          selected={id === section}
          onPress={() => onSection(id)}
          style={!isWide && styles.half}
        />
      ))}
    </ChipRow>
  );
}

const styles = StyleSheet.create({
  hero: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  icon: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center', borderRadius: 18 },
  texts: { flex: 1, gap: 2 },
  loading: { alignItems: 'center', gap: 12, paddingVertical: 24 },
  half: { width: '48%' },
});
