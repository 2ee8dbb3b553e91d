const worker = require('@expo/metro-config/build/transform-worker/transform-worker.js');

/**
 * Files in no circle of imports: what they take from others is there when they start. Theirs needs no getter, which is a
 * function for each export and a call for each use.
 */
const inNoCircle =
  /^src[\\/]|[\\/](react-native-(keyboard-controller|maps|reanimated|screens|svg)|@shopify|@tanstack|expo-notifications)[\\/]/;

module.exports = {
  ...worker,
  transform: (config, root, file, data, options) =>
    worker.transform(config, root, file, data, {
      ...options,
      customTransformOptions: {
        ...options.customTransformOptions,
        ...(inNoCircle.test(file) && { liveBindings: 'false' }),
      },
    }),
};
