/*
 * Holds the screens back until the fonts are settled, then draws the stack with the sheet, dialog
 * and cropper hosts after it, inside one LayerRoot.
 */
import { useFonts } from 'expo-font';
import { Stack } from 'expo-router';
import { DialogHost } from '@/ui/DialogHost';
import { fontFiles } from '@/ui/fonts';
import { LayerRoot } from '@/ui/layers';
import { PhotoCropperHost } from '@/ui/photos';
import { SheetHost } from '@/ui/SheetHost';

export default function RootLayout() {
  const [loaded, failed] = useFonts(fontFiles);
  // A failed load lets the app through too, or it would stay blank for good.
  if (!loaded && !failed) return null;
  return (
    <LayerRoot>
      <Stack screenOptions={{ headerShown: false }} />
      <SheetHost />
      <DialogHost />
      <PhotoCropperHost />
    </LayerRoot>
  );
}
