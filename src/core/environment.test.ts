/**
 * Loads `http` afresh for each kind of build, because the server address is checked on import, and
 * puts the environment back after each test.
 */
const settings = { ...process.env };

afterEach(() => {
  process.env = { ...settings };
});

test.each([
  ['production', false],
  ['development', true],
])('an app built for %s talks to a server on this machine: %s', (environment, accepted) => {
  process.env.EXPO_PUBLIC_APP_ENV = environment;
  process.env.EXPO_PUBLIC_API_BASE_URL = 'http://localhost:4180';
  const load = () => jest.isolateModules(() => require('./http'));
  if (accepted) expect(load).not.toThrow();
  else expect(load).toThrow('Devid API must use');
});
