const {
  AndroidConfig,
  CodeGenerator,
  withAndroidManifest,
  withAppBuildGradle,
  withGradleProperties,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

/**
 * Adds lines before or after a place in a generated file, once, however often the project is made. A later version of
 * Expo may write that file otherwise: then this fails, or the app would be built without them.
 */
function addLines(contents, { file, tag, place, after = false, lines }) {
  try {
    const merge = { src: contents, newSrc: lines, tag, anchor: place, offset: after ? 1 : 0, comment: '//' };
    return CodeGenerator.mergeContents(merge).contents;
  } catch (error) {
    if (error.code !== 'ERR_NO_MATCH') throw error;
    throw new Error(`Expo's ${file} no longer has the place ${place} where scripts/prebuild/plugins.js adds "${tag}"`);
  }
}

const adding =
  (withFile, file, ...additions) =>
  (config) =>
    withFile(config, (mod) => {
      for (const addition of additions) {
        mod.modResults.contents = addLines(mod.modResults.contents, { file, ...addition });
      }
      return mod;
    });

const withSigning = adding(withAppBuildGradle, 'app/build.gradle', {
  tag: 'signing',
  place: /^dependencies \{/,
  lines: "apply from: '../../scripts/prebuild/signing.gradle'",
});

const delegate = 'androidx.appcompat.app.AppCompatDelegate';

/**
 * `userInterfaceStyle` takes effect only after the first window is made: on a phone in light mode, the bar with the
 * system's buttons would stay white below the dark app.
 */
const withDarkWindow = adding(withMainApplication, 'MainApplication.kt', {
  tag: 'dark-window',
  place: /super\.onCreate\(\)/,
  after: true,
  lines: `    ${delegate}.setDefaultNightMode(${delegate}.MODE_NIGHT_YES)`,
});

/** The app asks for its intent once it has started, and opens the link in it. */
const withLinksOnce = adding(
  withMainActivity,
  'MainActivity.kt',
  {
    tag: 'old-link',
    place: /super\.onCreate\(/,
    lines: `    // Android brings an ended app back with what first started it: that link has been opened.
    val fromHistory = intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY
    if (savedInstanceState != null || fromHistory != 0) intent = Intent(Intent.ACTION_MAIN)`,
  },
  {
    tag: 'new-link',
    place: /^class MainActivity\b.*\{/,
    after: true,
    lines: `  /** A link that is tapped before the app can hear of it waits here. */
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`,
  },
  { tag: 'intent', place: /^import android\.os\.Bundle/, lines: 'import android.content.Intent' },
);

const STORE_SIZE = 'AsyncStorage_db_size_in_MB';

/** By itself, the device's key-value store holds 6 MB: too little for the letterheads of several buildings. */
const withRoomyStore = (config) =>
  withGradleProperties(config, (mod) => {
    const others = mod.modResults.filter(({ key }) => key !== STORE_SIZE);
    mod.modResults = [...others, { type: 'property', key: STORE_SIZE, value: '50' }];
    return mod;
  });

const withManifest = (change) => (config) =>
  withAndroidManifest(config, (mod) => {
    change(mod.modResults.manifest, AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults).$);
    return mod;
  });

/** Android tells an app about others only where it says whom it means to open. */
const withWhatsApp = withManifest(({ queries }) => {
  if (JSON.stringify(queries).includes('"whatsapp"')) return;
  const view = { $: { 'android:name': 'android.intent.action.VIEW' } };
  queries.push({ intent: [{ action: [view], data: [{ $: { 'android:scheme': 'whatsapp' } }] }] });
});

/** Android cuts a release off from servers without encryption, as the local one is. */
const withPlainHttp = (servers) =>
  withManifest((_, application) => {
    if (servers.some((server) => /^http:/i.test(server))) application['android:usesCleartextTraffic'] = 'true';
    else delete application['android:usesCleartextTraffic'];
  });

module.exports = { addLines, withSigning, withDarkWindow, withLinksOnce, withRoomyStore, withWhatsApp, withPlainHttp };
