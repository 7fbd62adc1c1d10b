// Huawei's push kit does not fit the Android tools of the ordinary build, which has no use for it either.
const huawei = process.env.EXPO_PUBLIC_DISTRIBUTION === 'huawei';

module.exports = {
  dependencies: huawei ? {} : { '@hmscore/react-native-hms-push': { platforms: { android: null } } },
};
