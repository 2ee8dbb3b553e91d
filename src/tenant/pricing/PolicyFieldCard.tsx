/*
 * Gives policy fields a common card and a quiet text style, with one shared note for locked ones.
 */
import type { ReactNode } from 'react';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from '../kit/tenantPresentation';
import { editorCopy } from './policyEditor.copy';

type PolicyFieldCardProps = { label?: string; isLocked: boolean; children: ReactNode };

/** A field of the policy, with a note if the platform has locked it. */
export function PolicyFieldCard({ label, isLocked, children }: PolicyFieldCardProps) {
  // The lock only adds the note. Disabling the control inside is up to whoever passes it in.
  return (
    <Card small title={label}>
      {children}
      {isLocked && <LockNote />}
    </Card>
  );
}

export function LockNote() {
  const { language } = useI18n();
  return <Quiet>{editorCopy[language].fieldLocked}</Quiet>;
}

/**
 * Takes a plain string only, so notes cannot contain other elements.
 */
export function Quiet({ children }: { children: string }) {
  const { theme } = useTheme();
  return <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>{children}</Text>;
}
