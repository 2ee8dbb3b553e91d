/** The sign-up screen of each portal that has one. The sign-in screen offers it there and nowhere else. */
export const signUpRoutes = new Map<string, string>();
