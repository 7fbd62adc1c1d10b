/*
 * Lays out one column from top to bottom: the brand, the property's name, the code, a title, free
 * lines and a hint. Each part below the brand is left out when its value is missing or empty, and
 * takes no gap with it. The code comes either as a finished picture or is drawn here from its
 * text.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { FONTS, SPACING } from '@/config/theme';
import { logo } from '@/platform/logo';

interface Props {
  /** The text to encode, unless `qrImageUri` has a finished code. */
  qrValue?: string | null;
  /**
   * Wins over `qrValue` when both are given. With neither, the white frame is left out too.
   */
  qrImageUri?: string | null;
  propertyName?: string | null;
  title?: string | null;
  /**
   * Entries may be false or empty, so that a caller can write a condition in place: `['Torre A',
   * false, 'Piso 3']` gives two rows. Their keys are the positions in the full list, here 0 and 2,
   * so a row keeps its key when an entry before it is switched on or off.
   */
  lines?: readonly (string | null | undefined | false)[];
  hint?: string | null;
  /** The code's width and height. */
  size?: number;
}

/** A QR code on a white card, to be shared as a picture: wrap it in the view that the picture is taken of. */
export function QrShareCard({ qrValue, qrImageUri, propertyName, title, lines = [], hint, size = 200 }: Props) {
  // `qrValue!` holds in the inner choice: the frame is drawn only if one of the two is filled, and
  // that branch is reached only without a picture.
  return (
    <View style={styles.card}>
      <View style={styles.brand}>
        <Image source={logo} style={styles.icon} accessible={false} />
        <Text style={styles.wordmark}>
          Telqa <Text style={styles.gold}>Home</Text>
        </Text>
      </View>
      {!!propertyName && <Text style={styles.property}>{propertyName}</Text>}
      {(!!qrImageUri || !!qrValue) && (
        <View style={styles.frame}>
          {qrImageUri ? (
            <Image source={{ uri: qrImageUri }} style={{ width: size, height: size }} resizeMode="contain" />
          ) : (
            <QRCode value={qrValue!} size={size} color="#000000" backgroundColor="#FFFFFF" />
          )}
        </View>
      )}
      {!!title && <Text style={styles.title}>{title}</Text>}
      {lines.map((line, index) =>
        line ? (
          <Text key={index} style={styles.line}>
            {line}
          </Text>
        ) : null,
      )}
      {!!hint && <Text style={styles.hint}>{hint}</Text>}
    </View>
  );
}

// Not the theme's colours: the card leaves the app.
const INK = '#0B0F1A';
const GREY = '#5A6478';

/**
 * The frame's padding is white like the card, which leaves the code the light margin that readers
 * need around it. The card is at least 280 wide, so one with short texts or no code keeps its
 * shape; longer content widens it up to its parent's width.
 */
const styles = StyleSheet.create({
  card: {
    minWidth: 280,
    maxWidth: '100%',
    alignSelf: 'center',
    alignItems: 'center',
    gap: SPACING.sm,
    padding: SPACING.xl,
    borderRadius: 16,
    backgroundColor: '#FFFFFF',
  },
  brand: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  icon: { width: 34, height: 34, borderRadius: 8 },
  wordmark: { fontFamily: FONTS.bold, fontSize: 20, color: INK },
  gold: { color: '#B8963E' },
  property: {
    fontFamily: FONTS.semiBold,
    fontSize: 12,
    letterSpacing: 2,
    textTransform: 'uppercase',
    textAlign: 'center',
    color: GREY,
  },
  frame: { padding: SPACING.md, backgroundColor: '#FFFFFF' },
  title: { maxWidth: '100%', fontFamily: FONTS.bold, fontSize: 18, textAlign: 'center', color: INK },
  line: { fontFamily: FONTS.medium, fontSize: 14, textAlign: 'center', color: '#2A3450' },
  hint: { fontFamily: FONTS.regular, fontSize: 12, textAlign: 'center', color: GREY, marginTop: SPACING.xs },
});
