export interface BarcodeDetector {
  detect(image: ImageBitmapSource): Promise<{ rawValue: string }[]>;
}

/** Reads codes off a picture, where the platform can. */
export const barcodeDetector = (globalThis as { BarcodeDetector?: new (of: { formats: string[] }) => BarcodeDetector })
  .BarcodeDetector;

export const canScanCodes = (): boolean =>
  barcodeDetector !== undefined && typeof navigator.mediaDevices?.getUserMedia === "function";
