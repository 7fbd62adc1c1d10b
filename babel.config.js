module.exports = (api) => {
  const test = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    // Jest runs CommonJS: a screen that is loaded when first opened would crash there.
    plugins: test ? ['@babel/plugin-transform-dynamic-import'] : [],
  };
};
