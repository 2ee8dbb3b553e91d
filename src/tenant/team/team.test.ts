/*
 * Checks the rules on team data without a server or a screen: whom the filters find, with which
 * access an edit begins and what the schema keeps of damaged records.
 */
import { accessOf, defaultAccess, findMembers, type MemberFilters, type TenantMember, teamSchema } from './team';

/**
 * 'view:future' is a permission that the app does not know. `satisfies` checks the member but
 * leaves `permissions` a list that is certainly there, as `accessOf` demands; the type
 * `TenantMember` would allow undefined.
 */
const maya = {
  id: 'maya',
  name: 'Maya Hariri',
  email: 'maya@devid.example',
  role: 'TENANT_FINANCE',
  permissions: ['view:orders', 'view:future'],
  isActive: true,
  approvalStatus: 'APPROVED',
  status: undefined,
} satisfies TenantMember;
const nameless: TenantMember = { ...maya, id: 'nameless', name: undefined, email: undefined, role: undefined };

test.each<[Partial<MemberFilters>, string[]]>([
  [{}, ['maya', 'nameless']],
  [{ search: '  HARIRI may ' }, ['maya']],
  [{ search: 'omar' }, []],
  [{ role: 'TENANT_FINANCE' }, ['maya']],
  [{ role: 'TENANT_ADMIN' }, []],
  [{ status: 'INACTIVE' }, []],
])('a search for %j finds %j', (filters, found) => {
  // A case names only the filter it is about. The others get values that exclude nobody.
  const members = findMembers([maya, nameless], { search: '', role: 'ALL', status: 'ALL', ...filters });
  expect(members.map(({ id }) => id)).toEqual(found);
});

test('a member without permissions starts with the usual ones, and no other loses one that the app does not know', () => {
  expect(accessOf(maya).permissions).toEqual(['view:orders', 'view:future']);
  expect(accessOf({ ...nameless, permissions: [] })).toEqual(defaultAccess('TENANT_MANAGER'));
  // The role is undefined here, so `accessOf` falls back to TENANT_MANAGER, whose default list has
  // eight entries.
  expect(accessOf({ ...nameless, permissions: [] }).permissions).toHaveLength(8);
});

test('a damaged member takes no other one away, and a damaged permission is not taken for none', () => {
  const omar = { id: 'omar', permissions: ['view:orders', {}] };
  // Two of the four entries remain, as the one without an id and the null are dropped. Missing
  // permissions become an empty list, while the `{}` among those of omar makes his undefined.
  const { users } = teamSchema.parse({ users: [{ name: 'No id' }, { id: 'maya' }, omar, null] });
  expect(users).toMatchObject([
    { id: 'maya', permissions: [] },
    { id: 'omar', permissions: undefined },
  ]);
});
