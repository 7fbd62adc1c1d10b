/* global __dirname */
const { existsSync } = require('node:fs');

// Huawei's push kit does not fit the Android tools of the ordinary build, which has no use for it either. Without
// Huawei's file it can't be built at all: the app does without push then.
const hasKit = process.env.EXPO_PUBLIC_DISTRIBUTION === 'huawei' && existsSync(`${__dirname}/agconnect-services.json`);

module.exports = {
  dependencies: hasKit ? {} : { '@hmscore/react-native-hms-push': { platforms: { android: null } } },
};
