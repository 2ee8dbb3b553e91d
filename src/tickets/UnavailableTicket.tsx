import type { ReactNode } from 'react';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { useI18n } from '@/ui/language/I18nProvider';
import { supportActionCopy } from './tickets.copy';

/** Shown when a notification leads to a ticket that is gone or belongs to somebody else. */
export function UnavailableTicket({ onRetry, children }: { onRetry: () => unknown; children?: ReactNode }) {
  const { unavailable, retry } = supportActionCopy[useI18n().language];
  return (
    <Card title={unavailable}>
      <Button kind="secondary" icon="refresh" label={retry} onPress={onRetry} />
      {children}
    </Card>
  );
}
