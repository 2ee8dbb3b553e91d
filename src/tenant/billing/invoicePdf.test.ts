/*
 * Shares an invoice through the real hook against the sandbox server, with only sign-in, focus and
 * the system's share sheet replaced. The refused answer comes first, so that "not called" still
 * means something.
 */
import { act } from '@testing-library/react-native';
import type { MobileSession } from '@/core/session/record';
import { shareFile } from '@/platform/sharing';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { useOpenTenantInvoicePdf } from './billing.queries';

/**
 * Jest lifts the mock factories above this line and lets them use outer variables only if the name
 * starts with `mock`.
 */
let mockAuth: { user: MobileSession | null };
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));
jest.mock('@/ui/page/useWaitForFocus', () => ({ useWaitForFocus: () => () => undefined }));
jest.mock('@/platform/sharing', () => ({ shareFile: jest.fn() }));

test('an invoice leaves the app as the document that the server has printed, and nothing else does', async () => {
  const { world } = connectSandbox();
  mockAuth = { user: await signIn('tenant') };
  const { result } = await renderReads(() => useOpenTenantInvoicePdf().mutateAsync);
  // Day 0 is the last day of the month before: in May 2026 this gives `2026-04`.
  const month = new Date(Date.UTC(new Date().getUTCFullYear(), new Date().getUTCMonth(), 0)).toISOString().slice(0, 7);
  const open = () => result.current({ invoiceId: `invoice-${month}`, invoiceNumber: 'INV/2025  01' });

  // Status 200 with JSON instead of a PDF must still fail.
  planFault(world, { path: '/api/tenant/billing/invoices', kind: 'refuse', status: 200, body: { pdf: true } });
  await act(() => expect(open()).rejects.toMatchObject({ name: 'ApiError' }));
  expect(shareFile).not.toHaveBeenCalled();

  expect(await act(open)).toEqual({ shared: true, fileName: 'فاتورة-INV-2025-01.pdf' });
  const [[file] = []] = jest.mocked(shareFile).mock.calls;
  expect(new TextDecoder().decode(file?.content as Uint8Array)).toMatch(/^%PDF-1\.4\n/);
});
