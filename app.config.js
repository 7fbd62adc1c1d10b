/* global __dirname */
const { existsSync } = require('node:fs');
const { withPlugins } = require('expo/config-plugins');
const android = require('./scripts/prebuild/plugins');

const webOrigin = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://app.telqahome.com';
const servers = [process.env.EXPO_PUBLIC_API_URL, process.env.EXPO_PUBLIC_REALTIME_ORIGIN];

/** Android takes a version for an update when this number is higher: 1.2.3 is 1002003. */
function versionCodeOf(version) {
  const parts = /^(\d{1,3})\.(\d{1,3})\.(\d{1,3})$/.exec(version)?.slice(1);
  if (!parts) throw new Error(`The version in app.json has to be three numbers below 1000, like 1.2.3: "${version}"`);
  return parts.reduce((code, part) => code * 1000 + Number(part), 0);
}

/** What app.json can't say: what depends on settings, and what only the Android project itself holds. */
module.exports = ({ config }) =>
  withPlugins(
    {
      ...config,
      plugins: [
        ...config.plugins,
        ['react-native-maps', { androidGoogleMapsApiKey: process.env.EXPO_PUBLIC_MAPS_KEY }],
      ],
      android: {
        ...config.android,
        versionCode: versionCodeOf(config.version),
        // Expo fails on a file that isn't there.
        ...(existsSync(`${__dirname}/google-services.json`) && { googleServicesFile: './google-services.json' }),
        // Links on the web app's own address open the app too.
        intentFilters: [
          {
            action: 'VIEW',
            autoVerify: true,
            data: [{ scheme: 'https', host: new URL(webOrigin).hostname }],
            category: ['BROWSABLE', 'DEFAULT'],
          },
        ],
      },
    },
    [
      android.withSigning,
      android.withDarkWindow,
      android.withLinksOnce,
      android.withRoomyStore,
      android.withWhatsApp,
      android.withPlainHttp(servers),
    ],
  );
