const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// The web build's decoder for scanned codes.
config.resolver.assetExts.push('wasm');
// The settings are compiled into the files: with other settings, the cache must not be used.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

/** Heavy modules that few screens use: they and their own imports are loaded with those screens only. */
const APART = /[\\/](src[\\/]kit[\\/]codes[\\/](CodeCamera|QrShareCard)|react-native-qrcode-svg)[\\/.]/;

/**
 * In browsers, each screen is loaded when it is opened. By default, the bundler makes a file for each set of modules
 * that the same screens share: dozens of tiny ones per screen. Here, what several features share is loaded with the app
 * behind the sign-in, and what the screens of one feature share with the first of them.
 */
function gatherShared(modules) {
  const imports = (module) =>
    [...module.dependencies.values()].map(({ absolutePath, data }) => ({
      module: modules.get(absolutePath),
      isLater: Boolean(data.data.asyncType),
    }));
  const everythingWith = (start) => {
    const found = new Set([start]);
    for (const each of found) {
      for (const { module, isLater } of imports(each))
        if (module && !isLater && !APART.test(module.path)) found.add(module);
    }
    return found;
  };

  const app = modules.get(require.resolve('./src/navigation/SignedIn.tsx'));
  const withApp = everythingWith(app);
  const screens = new Map(); // each with its feature
  for (const { module, isLater } of [...withApp].flatMap(imports)) {
    const feature = isLater && /[\\/]src[\\/]features[\\/](\w+)/.exec(module.path)?.[1];
    if (feature) screens.set(module, feature);
  }
  const users = new Map();
  for (const screen of screens.keys()) {
    for (const module of everythingWith(screen)) users.set(module, [...(users.get(module) ?? []), screen]);
  }
  for (const [{ path }, sharing] of users) {
    if (sharing.length === 1) continue;
    const [feature, ...others] = new Set(sharing.map((screen) => screens.get(screen)));
    const bearers = others.length ? [app] : [...screens.keys()].filter((screen) => screens.get(screen) === feature);
    for (const { dependencies } of bearers) {
      dependencies.set(`shared ${path}`, { absolutePath: path, data: { name: path, data: { asyncType: null } } });
    }
  }
}

const { customSerializer } = config.serializer;
config.serializer.customSerializer = (entry, preModules, graph, options) => {
  if (options.serializerOptions?.chunkingStrategy === 'granular') gatherShared(graph.dependencies);
  return customSerializer(entry, preModules, graph, options);
};

module.exports = config;
