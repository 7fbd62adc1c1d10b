const { CodeGenerator, withAndroidManifest, withMainApplication } = require('expo/config-plugins');

const webOrigin = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://app.telqahome.com';

/** Android tells an app about others only where it says whom it means to open. */
const withWhatsApp = (config) =>
  withAndroidManifest(config, (mod) => {
    const view = { $: { 'android:name': 'android.intent.action.VIEW' } };
    const whatsApp = { $: { 'android:scheme': 'whatsapp' } };
    mod.modResults.manifest.queries.push({ intent: [{ action: [view], data: [whatsApp] }] });
    return mod;
  });

/**
 * `userInterfaceStyle` takes effect only after the first window is made: on a phone in light mode, the bar with the
 * system's buttons would stay white below the dark app.
 */
const withDarkWindow = (config) =>
  withMainApplication(config, (mod) => {
    const delegate = 'androidx.appcompat.app.AppCompatDelegate';
    mod.modResults.contents = CodeGenerator.mergeContents({
      src: mod.modResults.contents,
      newSrc: `    ${delegate}.setDefaultNightMode(${delegate}.MODE_NIGHT_YES)`,
      tag: 'dark-window',
      anchor: /super\.onCreate\(\)/,
      offset: 1,
      comment: '//',
    }).contents;
    return mod;
  });

/** What app.json can't say: what depends on settings, and what only the Android project itself holds. */
module.exports = ({ config }) =>
  withDarkWindow(
    withWhatsApp({
      ...config,
      plugins: [
        ...config.plugins,
        ['react-native-maps', { androidGoogleMapsApiKey: process.env.EXPO_PUBLIC_MAPS_KEY }],
      ],
      android: {
        ...config.android,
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
    }),
  );
