/*
 * Shows the avatar widgets for two users, one without a picture and one with. The widgets get no
 * user through their props, so each pair sits in an `AuthProvider` of its own, where `SignIn`
 * registers a made-up customer as soon as the provider has loaded and holds no user.
 */
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import { AuthProvider, useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { mapWhoAmI } from '@/core/session/record';
import { EditableUserAvatar } from '@/ui/widgets/EditableUserAvatar';
import { UserAvatar } from '@/ui/widgets/UserAvatar';
import { Sample } from '../Sample';

/**
 * The encoding is needed because a bare `#`, as in the colours, would start the fragment of the
 * address and cut the picture short. At 8 by 6 the picture is not square, so it also shows how the
 * widgets fit one.
 */
const portrait = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 6"><path fill="#7CB7FF" d="M0 0h8v6H0z"/><circle cx="4" cy="2.4" r="1.2" fill="#102B56"/><path fill="#102B56" d="M1.6 6a2.4 2.2 0 0 1 4.8 0z"/></svg>',
)}`;

export function AvatarParts({ language }: { language: Language }) {
  const name = language === 'ar' ? 'ليلى حداد' : 'Layla Haddad';
  return (
    <>
      <SignedIn language={language} name={name}>
        <Avatars />
      </SignedIn>
      <SignedIn language={language} name={name} avatarUrl={portrait}>
        <Avatars />
      </SignedIn>
    </>
  );
}

function Avatars() {
  return (
    <>
      <Sample name="UserAvatar">
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
          <UserAvatar size={36} />
          <UserAvatar />
        </View>
      </Sample>
      <Sample name="EditableUserAvatar">
        <EditableUserAvatar />
      </Sample>
    </>
  );
}

type Person = { name: string; avatarUrl?: string };

/** Provides a signed-in user without asking a server. */
function SignedIn({ language, children, ...person }: Person & { language: Language; children: ReactNode }) {
  return (
    <AuthProvider language={language} isLanguageLoaded>
      <SignIn {...person} />
      {children}
    </AuthProvider>
  );
}

/**
 * Draws nothing. It is a component because `useAuth` has to be called below the provider that
 * `SignedIn` renders.
 */
function SignIn(person: Person) {
  const { user, isLoading, completeRegistration } = useAuth();
  const isSignedOut = !isLoading && !user;
  // `person` is a new object on every render. As an effect event, this reads the latest one
  // without making the effect depend on it and run again each time.
  const signIn = useEffectEvent(() => {
    const identity = { id: 'layla', role: 'CUSTOMER', isActive: true, approvalStatus: 'APPROVED', ...person };
    void completeRegistration(mapWhoAmI({ user: identity }));
  });
  // Waits for loading to end, and runs again if the user is signed out later.
  useEffect(() => {
    if (isSignedOut) signIn();
  }, [isSignedOut]);
  return null;
}
