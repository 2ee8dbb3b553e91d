import { useFocusEffect } from 'expo-router';
import { type ComponentProps, useCallback } from 'react';
import { onBackButton } from '@/platform/backButton';
import { RegistrationShell } from '@/ui/kits/registration/RegistrationShell';
import { leaveScreen } from '@/ui/openScreen';
import { NoltoHorizontalLogo } from '../../auth/NoltoHorizontalLogo';

type SignUpPageProps = Omit<ComponentProps<typeof RegistrationShell>, 'Logo'>;

/** The device's own back button does what the one on the page does: it takes nobody out of a form half filled in. */
export function SignUpPage({ onBack = leaveSignUp, ...shell }: SignUpPageProps) {
  useFocusEffect(useCallback(() => onBackButton(onBack), [onBack]));
  return <RegistrationShell {...shell} onBack={onBack} Logo={NoltoHorizontalLogo} />;
}

export const leaveSignUp = () => leaveScreen('/(auth)/role-select');
