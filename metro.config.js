const { readFileSync } = require('node:fs');
const { request } = require('node:http');
const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Settings of the app are written into its code, so what was built with others must not be used again.
config.cacheVersion = ['app.json', 'app.config.ts', 'metro.transformer.js']
  .map((file) => readFileSync(join(__dirname, file), 'utf8'))
  .join('\n');

/** What packages bring along and nobody here uses: a seventh of the app's code. */
const unused = [
  // Messages in sixty languages; checks as text that is run, which phones do not allow; schemas of other kinds.
  {
    in: /[\\/]zod[\\/]/,
    names: /^(\.\.\/locales\/index|\.\/compile|\.\/from-json-schema|.*json-schema-(processors|generator))\.js$/,
  },
  // Views that fly, bounce and flip as they come and go, colours between colours, screens that are pulled aside.
  {
    in: /[\\/]react-native-reanimated[\\/]/,
    names: /\/(defaultAnimations|defaultTransitions|interpolateColor|screenTransition|PerformanceMonitor|jestUtils)$/,
  },
  // Tells developers, and only them, that two packages do not fit.
  { in: /[\\/]workletsVersion\.ts$/, names: /validate-worklets-version$/, hasUseInDevelopment: true },
  // Messages through a service that nobody here asks, by subject, or with buttons of their own.
  {
    in: /[\\/]expo-notifications[\\/]build[\\/]index\.js$/,
    names: /ExpoPushToken|AutoRegistration|topicSubscription|Category|Categories|ChannelGroup.*Async$|Task/,
  },
  // Conversations and bars above the keyboard.
  {
    in: /[\\/]react-native-keyboard-controller[\\/]/,
    names: /^\.\/Keyboard(ChatScrollView|Toolbar|StickyView|AvoidingView)$/,
  },
  // Blurred and lit drawings, and those that come as text.
  {
    in: /[\\/]react-native-svg[\\/]src[\\/](elements|ReactNativeSVG)\.ts$/,
    names: /\/filters\/|\/(xml|deprecated|fabric|fetchData)$/,
  },
  { in: /[\\/]flash-list[\\/]dist[\\/]index\.js$/, names: /\/benchmark\// },
  // Parts that only iPhones have, or that nobody shows.
  {
    in: /[\\/]react-native[\\/]index\.js$/,
    names:
      /\/(DrawerLayoutAndroid|ProgressBarAndroid|PushNotificationIOS|ActionSheetIOS|InputAccessoryView|VirtualizedSectionList|virtualcollection.*|VirtualView|DevMenu|Settings|Vibration|Clipboard)$/,
  },
];

config.transformerPath = require.resolve('./metro.transformer.js');

config.resolver.resolveRequest = (context, name, platform) =>
  unused.some(
    (files) =>
      files.names.test(name) && files.in.test(context.originModulePath) && !(context.dev && files.hasUseInDevelopment),
  )
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

/** Set by `npm run dev`: the app then finds the sandbox at the address that it was loaded from. */
const sandboxPort = process.env.SANDBOX_PORT;

if (sandboxPort) {
  config.server.enhanceMiddleware = (metro) => (incoming, outgoing, next) => {
    if (!/^\/(api|__sandbox)\//.test(incoming.url)) return metro(incoming, outgoing, next);
    const { method, headers, url: path } = incoming;
    const passedOn = request({ host: '127.0.0.1', port: sandboxPort, method, headers, path }, (answer) => {
      outgoing.writeHead(answer.statusCode, answer.headers);
      answer.pipe(outgoing);
    });
    // The sandbox has dropped the connection. Its server.ts says why this is not simply closed.
    passedOn.on('error', () => outgoing.socket.end('connection lost\r\n\r\n'));
    incoming.pipe(passedOn);
  };
}

module.exports = config;
