declare module 'qrcode' {
  const QRCode: {
    toDataURL(text: string, options?: { margin?: number; width?: number }): Promise<string>;
    /** `data`: a row after the other, true where it is dark. */
    create(text: string): { modules: { size: number; data: ArrayLike<number> } };
  };
  export default QRCode;
}
