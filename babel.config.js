/** Tests run without a bundler, which would fetch what the app loads later. */
const loadLaterInTests = ({ template }) => ({
  visitor: {
    Import: ({ parentPath }) =>
      void parentPath.replaceWith(
        template.expression('Promise.resolve().then(() => require(PATH))')({ PATH: parentPath.node.arguments[0] }),
      ),
  },
});

module.exports = (api) => {
  api.cache(true);
  return { presets: ['babel-preset-expo'], env: { test: { plugins: [loadLaterInTests] } } };
};
