import type { ImagePickerOptions, ImagePickerResult } from 'expo-image-picker';
import { onSystemBack } from './systemBack';

let stream: MediaStream | undefined;

/** A browser on a phone opens the phone's own camera by itself, and asks there. */
const hasCameraApp = () => window.matchMedia('(pointer: coarse)').matches;

export async function askForCamera(): Promise<{ granted: boolean }> {
  if (hasCameraApp()) return { granted: true };
  try {
    stream = await navigator.mediaDevices.getUserMedia({ video: { width: 1920, height: 1080 } });
  } catch (error) {
    if (error instanceof DOMException && error.name === 'NotAllowedError') return { granted: false };
  }
  return { granted: true };
}

/** A computer shows what its camera sees until a photo is taken; without a camera, a file is chosen instead. */
export async function openCamera(options: ImagePickerOptions): Promise<ImagePickerResult> {
  if (!stream) return (await import('expo-image-picker')).launchCameraAsync(options);
  const seen = stream;
  stream = undefined;
  const photo = await takePhoto(seen);
  for (const track of seen.getTracks()) track.stop();
  return photo ? { canceled: false, assets: [photo] } : { canceled: true, assets: null };
}

type Photo = {
  uri: string;
  width: number;
  height: number;
  type: 'image';
  mimeType: string;
  fileSize: number;
};

function takePhoto(seen: MediaStream): Promise<Photo | null> {
  const dialog = document.createElement('dialog');
  dialog.ariaLabel = 'Camera';
  dialog.style.cssText =
    'inset:0;width:100%;height:100%;max-width:none;max-height:none;border:0;padding:0 0 24px;box-sizing:border-box;background:#000';
  dialog.innerHTML = `
    <form method="dialog" style="display:flex;flex-direction:column;gap:16px;height:100%">
      <video autoplay muted playsinline style="flex:1;min-height:0;width:100%;object-fit:contain"></video>
      <div style="display:flex;justify-content:center;gap:12px">
        <button value="">Cancel</button><button value="take" autofocus>Take photo</button>
      </div>
    </form>`;
  for (const button of dialog.querySelectorAll('button')) {
    button.style.cssText =
      'font:700 17px DMSans_700Bold;padding:14px 24px;border:0;border-radius:27px;color:#1C1411;background:#fff';
  }
  document.body.append(dialog);
  const video = dialog.querySelector('video') as HTMLVideoElement;
  video.srcObject = seen;
  dialog.showModal();
  const stop = onSystemBack(() => {
    dialog.close();
    return true;
  });
  return new Promise((resolve) => {
    dialog.onclose = async () => {
      stop();
      resolve(dialog.returnValue === 'take' && video.videoWidth > 0 ? await still(video) : null);
      dialog.remove();
    };
  });
}

async function still(video: HTMLVideoElement): Promise<Photo | null> {
  const { videoWidth: width, videoHeight: height } = video;
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  canvas.getContext('2d')?.drawImage(video, 0, 0);
  const file = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.92));
  if (!file) return null;
  return {
    uri: URL.createObjectURL(file),
    width,
    height,
    type: 'image',
    mimeType: 'image/jpeg',
    fileSize: file.size,
  };
}
