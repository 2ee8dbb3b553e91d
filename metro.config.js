const { readFileSync } = require('node:fs');
const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Settings of the app are written into its code, so what was built with others must not be used again.
config.cacheVersion = ['app.json', 'app.config.ts']
  .map((file) => readFileSync(join(__dirname, file), 'utf8'))
  .join('\n');

/**
 * What packages bring along and nobody here uses, where it costs a phone a good part of its start. The Android run in
 * `npm test` opens every screen without it. Development keeps it all, as reanimated then checks the installed versions.
 */
const unused = [
  // Messages of the schema checks in sixty languages. The app words its own.
  { in: /[\\/]zod[\\/]/, names: /^\.\.\/locales\/index\.js$/ },
  // A compiler for schemas, and a way to read them from another notation.
  { in: /[\\/]zod[\\/]/, names: /^\.\/(compile|from-json-schema)\.js$/ },
  // Ready-made ways for views to fly, bounce and flip as they come and go. The app writes the few that it shows.
  { in: /[\\/]react-native-reanimated[\\/]/, names: /\/(defaultAnimations|defaultTransitions)$/ },
  // The check of the installed versions.
  { in: /[\\/]react-native-reanimated[\\/]/, names: /\/validate-worklets-version$/ },
];

config.resolver.resolveRequest = (context, name, platform) =>
  !context.dev && unused.some((files) => files.names.test(name) && files.in.test(context.originModulePath))
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

/** Set by `npm run dev`: the app finds this server at the address that it was loaded from. */
const server = process.env.SERVER_BEHIND_APP && new URL(process.env.SERVER_BEHIND_APP);

if (server) {
  const { request } = require(server.protocol === 'https:' ? 'node:https' : 'node:http');
  // A server on this machine names its pictures by the address that the app uses. Another one only knows its own.
  const isHere = /^(localhost|127\.0\.0\.1)$/.test(server.hostname);
  const ownAddress = isHere ? {} : { host: server.host, origin: server.origin };

  config.server.enhanceMiddleware = (metro) => (incoming, outgoing, next) => {
    if (!/^\/(api|media|__sandbox)\//.test(incoming.url)) return metro(incoming, outgoing, next);
    const headers = { ...incoming.headers, ...ownAddress };
    const passedOn = request(new URL(incoming.url, server), { method: incoming.method, headers }, (answer) => {
      // A browser drops a cookie that names another host than the one that it talks to.
      const cookies = answer.headers['set-cookie']?.map((cookie) => cookie.replace(/; *domain=[^;]*/i, ''));
      outgoing.writeHead(answer.statusCode, { ...answer.headers, ...(cookies && { 'set-cookie': cookies }) });
      answer.pipe(outgoing);
    });
    // The server has dropped the connection. The sandbox's server.ts says why this is not simply closed.
    passedOn.on('error', () => outgoing.socket.end('connection lost\r\n\r\n'));
    incoming.pipe(passedOn);
  };
}

module.exports = config;
