/*
 * Turns the codes of a team, those of roles, permissions and counters, into words in the chosen
 * language. Names of roles and permissions are taken from the shared texts of the workspace, and
 * only what the team alone needs is written here. Each lookup ends in a general word, because the
 * team data keeps codes that the app does not know and they can arrive here.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { tenantPermissions } from './roles';
import type { Access } from './team';

/** Texts of the team screen that the rest of the operator's workspace does not use. */
export const teamCopy = copyByLanguage({
  all: { ar: 'الكل', en: 'All' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
  search: { ar: 'البحث في الفريق', en: 'Search team' },
  nameOrEmail: { ar: 'ابحث بالاسم أو البريد الإلكتروني', en: 'Search name or email' },
  ownAccess: { ar: 'صلاحياتك أنت', en: 'Your own access' },
  ownAccessLost: {
    ar: 'لن تتمكن بعد ذلك من إدارة الفريق، ولا يعيد إليك هذه الصلاحية إلا زميل يملكها.',
    en: 'You will no longer be able to manage the team. Only a colleague who can may give this back to you.',
  },
  onlyManager: {
    ar: 'لا يدير الفريق أحد غيرك. امنح أولًا زميلًا صلاحية «إدارة المستأجر»، ثم غيّر صلاحياتك.',
    en: 'Nobody else can manage the team. First give a colleague the permission “Manage tenant”, then change yours.',
  },
  checkEmail: {
    ar: 'تحقق من البريد الإلكتروني: صاحبه يحصل على هذه الصلاحيات، ولا يمكن سحب الدعوة.',
    en: 'Check the e-mail address: whoever has it gets these permissions, and an invitation cannot be taken back.',
  },
  lastPermission: {
    ar: 'يجب أن تبقى صلاحية واحدة. إن ترك أحد زملائك العمل، فاطلب من دعم المنصة إغلاق حسابه.',
    en: 'One permission has to stay. If a colleague has left, ask platform support to close the account.',
  },
  emailTaken: {
    ar: 'يوجد حساب بهذا البريد الإلكتروني. استخدم عنوانًا آخر.',
    en: 'There is an account with this email address. Use another one.',
  },
  changedElsewhere: {
    ar: 'غيّر زميل صلاحيات هذا العضو في هذه الأثناء. ألغِ التعديل لتراها، أو احفظ مجددًا لاستبدالها.',
    en: 'A colleague has changed this access meanwhile. Cancel to see it, or save again to replace it.',
  },
  unreadable: {
    ar: 'تعذّرت قراءة صلاحيات هذا العضو، فلا يمكن تعديلها الآن.',
    en: 'The permissions of this member could not be read, so they cannot be changed now.',
  },
  allowed: { ar: 'مسموح', en: 'Allowed' },
  notAllowed: { ar: 'غير مسموح', en: 'Not allowed' },
});

/**
 * A member can come without a role, so `code` may be undefined. That and an unknown role both end
 * in the text of `notAvailable`.
 */
export function roleLabel(code: string | undefined, language: Language): string {
  const { roles, common } = tenantMobileCopy(language);
  // Connects the codes with the names in the shared texts: 'TENANT_FINANCE' leads to
  // `tenantFinance`, in English 'Finance Lead'. The compiler does not ask for a new role here, as
  // the lookup is by plain string. Without an entry the role would be shown as not available.
  const labels = {
    TENANT_ADMIN: roles.tenantAdmin,
    TENANT_MANAGER: roles.tenantManager,
    TENANT_DISPATCHER: roles.tenantDispatcher,
    TENANT_FINANCE: roles.tenantFinance,
  };
  return knownText(labels, code ?? '') ?? common.notAvailable;
}

export function permissionLabel(code: string, language: Language): string {
  const { permissions, common } = tenantMobileCopy(language);
  // Written out by hand because a label does not follow from its code: 'manage:locations' reads
  // 'Manage geo coverage' and 'manage:tickets' reads 'Manage support'. A code added to
  // `tenantPermissions` needs a line here too.
  const labels = {
    'manage:tenant': permissions.manageTenant,
    'manage:orders': permissions.manageOrders,
    'view:orders': permissions.viewOrders,
    'manage:drivers': permissions.manageDrivers,
    'manage:fleet': permissions.manageFleet,
    'manage:merchants': permissions.manageMerchants,
    'manage:locations': permissions.manageLocations,
    'manage:dispatch': permissions.manageDispatch,
    'view:reports': permissions.viewReports,
    'view:billing': permissions.viewBilling,
    'manage:finance': permissions.manageFinance,
    'manage:tickets': permissions.manageTickets,
  };
  return knownText(labels, code) ?? common.notAvailable;
}

/** Role and permissions as labels and values, to show what a save would replace. */
export function accessTexts({ role, permissions }: Access, language: Language) {
  const { allowed, notAllowed } = teamCopy[language];
  // Goes through the permissions that the app knows, not through those of the member. What is
  // missing is therefore listed as not allowed, and two accesses give the same rows in the same
  // order. A code that only the server knows gets no row.
  const each = tenantPermissions.map((code) => {
    return [permissionLabel(code, language), permissions.includes(code) ? allowed : notAllowed];
  });
  // The role comes first, then one entry for each known permission. The defaults of TENANT_FINANCE
  // give 13 entries in English: 'Role' with 'Finance Lead', four permissions 'Allowed' and eight
  // 'Not allowed'.
  return { [tenantMobileCopy(language).common.role]: roleLabel(role, language), ...Object.fromEntries(each) };
}

/** Label of a counter. One that the app does not know gets a general word. */
export function summaryLabel(key: string, language: Language): string {
  // The shared table has the counters under the names in the answer, so no mapping is needed as
  // for roles: `pendingInvites` leads straight to 'Pending invites'.
  const { summaries, common } = tenantMobileCopy(language);
  return knownText(summaries, key) ?? common.details;
}
