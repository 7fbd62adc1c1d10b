const { withAndroidManifest } = require('expo/config-plugins');

const webOrigin = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://app.telqahome.com';

/** Android tells an app about others only where it says whom it means to open. */
const withWhatsApp = (config) =>
  withAndroidManifest(config, (mod) => {
    const view = { $: { 'android:name': 'android.intent.action.VIEW' } };
    const whatsApp = { $: { 'android:scheme': 'whatsapp' } };
    mod.modResults.manifest.queries.push({ intent: [{ action: [view], data: [whatsApp] }] });
    return mod;
  });

/** What app.json can't say, since it depends on settings: links on the web app's own address open the app too. */
module.exports = ({ config }) =>
  withWhatsApp({
    ...config,
    android: {
      ...config.android,
      intentFilters: [
        {
          action: 'VIEW',
          autoVerify: true,
          data: [{ scheme: 'https', host: new URL(webOrigin).host }],
          category: ['BROWSABLE', 'DEFAULT'],
        },
      ],
    },
  });
