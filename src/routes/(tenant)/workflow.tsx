export { TenantWorkflowScreen as default } from '@/tenant/workflow/TenantWorkflowScreen';
