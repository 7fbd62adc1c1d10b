/*
 * Bundles the image; the web variant names the same file.
 */
import type { ImageSourcePropType } from 'react-native';

export const logo: ImageSourcePropType = require('../../public/Logo.4db9dabddd8e019423f16029f4d42fb5.webp');
