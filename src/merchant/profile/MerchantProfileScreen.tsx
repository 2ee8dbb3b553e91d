import { useFocusEffect, useLocalSearchParams } from 'expo-router';
import { useCallback } from 'react';
import { ProfileGeographySection } from '@/accounts/geography/ProfileGeographySection';
import { FeatureTabs } from '@/ui/kits/feature/FeatureTabs';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { useSection } from '@/ui/reads/useSection';
import { AccountSection } from './AccountSection';
import { IdentityBanner } from './IdentityBanner';
import { ManagementSection } from './ManagementSection';
import { profileCopy } from './profile.copy';
import { StoreSection } from './StoreSection';
import { useAccountForm } from './useAccountForm';
import { useStoreForm } from './useStoreForm';

const sections = [
  { id: 'account', icon: 'person-outline' },
  { id: 'store', icon: 'storefront-outline' },
  { id: 'management', icon: 'grid-outline' },
] as const;
type SectionId = (typeof sections)[number]['id'];

/** The merchant's account, the store's public profile, and links to the store's other screens. */
export function MerchantProfileScreen() {
  const { language } = useI18n();
  const copy = profileCopy[language];
  const [section, setSection] = useLinkedSection();
  // Both forms live here, so that switching between the sections loses nothing that was typed.
  const account = useAccountForm();
  const store = useStoreForm();

  return (
    <Page title={copy.title} subtitle={copy.subtitle} onRefresh={store.read.refetch}>
      <IdentityBanner name={account.name} store={store.name} />
      <FeatureTabs
        value={section}
        onChange={setSection}
        tabs={sections.map(({ id, icon }) => ({ id, icon, label: copy[id] }))}
      />
      {section === 'account' && <AccountSection form={account} />}
      {section === 'store' && <StoreSection form={store} />}
      {section === 'management' && <ManagementSection />}
      <ProfileGeographySection />
    </Page>
  );
}

/**
 * The open section. A link to this screen can select one through `workspace`, even if the screen is already mounted.
 */
function useLinkedSection() {
  const { workspace } = useLocalSearchParams<{ workspace?: string }>();
  const [section, setSection] = useSection<SectionId>('account');
  useFocusEffect(
    useCallback(() => {
      const asked = sections.find(({ id }) => id === workspace);
      if (asked) setSection(asked.id);
    }, [workspace, setSection]),
  );
  return [section, setSection] as const;
}
