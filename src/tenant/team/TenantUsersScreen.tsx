/*
 * Shows the operator's team as cards, below an invitation card, the counters of the team and the
 * controls that narrow the list. The members come from one query and are filtered again on each
 * render, so the screen holds no copy of them. Its own state is only the filters and the one edit
 * that is open. That edit lives here and not in a card, and is handed down to the card whose
 * member has the same id.
 */
import { useState } from 'react';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { SearchField } from '@/ui/controls/SearchField';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Figures } from '../kit/Figures';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { AccessLabel } from './AccessChoice';
import { InvitationCard } from './InvitationCard';
import { type AccessEdit, MemberCard } from './MemberCard';
import { tenantRoles } from './roles';
import { findMembers, type MemberFilters } from './team';
import { roleLabel, summaryLabel, teamCopy } from './team.copy';
import { useTenantUsers } from './team.queries';

/** The members of the operator's team with their roles and permissions. */
export function TenantUsersScreen() {
  const { language } = useI18n();
  const { menu, common } = tenantMobileCopy(language);
  const team = useTenantUsers();
  // With these start values nobody is filtered out. `role` and `status` have 'ALL' for no choice,
  // so neither needs an undefined.
  const [filters, setFilters] = useState<MemberFilters>({ search: '', role: 'ALL', status: 'ALL' });
  // One value for the whole list: beginning to edit a second member replaces the edit of the
  // first, draft included. Undefined means that nobody is being edited. A card that is done clears
  // it only if the draft held here is still the same object, so a save that ends late does not
  // close an edit changed or begun meanwhile.
  const [edited, setEdited] = useState<AccessEdit & { id: string }>();

  return (
    <Page title={menu.users} onRefresh={team.refetch}>
      <InvitationCard />
      <TenantReadView read={team} icon="people-outline">
        {({ users, summary }) => {
          // The filters narrow only the cards. The counters stay those of the answer, and each
          // card still gets all `users` as its team, so what it works out from the team does not
          // depend on the search.
          const found = findMembers(users, filters);
          return (
            <>
              <Figures
                figures={Object.entries(summary).map(([key, count]) => ({ label: summaryLabel(key, language), count }))}
              />
              <Filters filters={filters} onChange={(changed) => setFilters((now) => ({ ...now, ...changed }))} />
              {found.length === 0 && <EmptyState icon="people-outline" title={common.empty} />}
              {found.map((member) => (
                <MemberCard
                  key={member.id}
                  member={member}
                  team={users}
                  edit={edited?.id === member.id ? edited : undefined}
                  onEdit={(edit) => setEdited({ id: member.id, ...edit })}
                  onRefresh={team.refetch}
                  onDone={(draft) => setEdited((now) => (now?.draft === draft ? undefined : now))}
                />
              ))}
            </>
          );
        }}
      </TenantReadView>
    </Page>
  );
}

/**
 * A control reports only its own field and the screen merges it over the current filters: `{ role:
 * 'TENANT_FINANCE' }` leaves the search and the status as they were.
 */
type FiltersProps = { filters: MemberFilters; onChange: (changed: Partial<MemberFilters>) => void };

function Filters({ filters, onChange }: FiltersProps) {
  const { language } = useI18n();
  const copy = teamCopy[language];
  // `as const` keeps the codes as literal types. As plain strings they would not fit the `status`
  // of `MemberFilters`.
  const statuses = [
    ['ALL', copy.all],
    ['ACTIVE', copy.active],
    ['INACTIVE', copy.inactive],
  ] as const;

  return (
    <Card>
      <SearchField
        text={filters.search}
        onChange={(search) => onChange({ search })}
        label={copy.search}
        placeholder={copy.nameOrEmail}
      />
      <AccessLabel>{tenantMobileCopy(language).common.role}</AccessLabel>
      <TenantFilterGroup>
        {(['ALL', ...tenantRoles] as const).map((role) => (
          <Chip
            key={role}
            label={role === 'ALL' ? copy.all : roleLabel(role, language)}
            selected={role === filters.role}
            onPress={() => onChange({ role })}
          />
        ))}
      </TenantFilterGroup>
      <TenantFilterGroup>
        {statuses.map(([status, label]) => (
          <Chip key={status} label={label} selected={status === filters.status} onPress={() => onChange({ status })} />
        ))}
      </TenantFilterGroup>
    </Card>
  );
}
