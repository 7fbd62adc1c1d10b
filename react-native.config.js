/* global __dirname */
const { existsSync } = require('node:fs');

// Huawei's push kit is left out of the ordinary build, which has no use for it and whose Android tools it doesn't fit.
// Without Huawei's file the kit can't be compiled at all: the app then has no push notifications.
const hasKit = process.env.EXPO_PUBLIC_DISTRIBUTION === 'huawei' && existsSync(`${__dirname}/agconnect-services.json`);

module.exports = {
  dependencies: hasKit ? {} : { '@hmscore/react-native-hms-push': { platforms: { android: null } } },
};
