const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// The web build's decoder for scanned codes.
config.resolver.assetExts.push('wasm');

module.exports = config;
