/*
 * Opens a computer's camera in a dialog of the page and gives back a photo or a film in the shape
 * of the image picker's result. Asking for the camera leaves its open stream in a module variable,
 * which opening then takes over, so asking has to come first. Without a stream, as on a phone, the
 * image picker's own way is used. The dialog's return value decides what becomes of the picture:
 * "photo", "video", or empty for nothing.
 */
import { type ImagePickerOptions, type ImagePickerResult, launchCameraAsync } from 'expo-image-picker';
import { onSystemBack } from './systemBack';

let stream: MediaStream | undefined;

/** A browser on a phone opens the phone's own camera by itself, and asks there. */
const hasCameraApp = () => window.matchMedia('(pointer: coarse)').matches;

/** Otherwise the camera is opened for one of them. */
export const takesPhotosAndVideos = () => !hasCameraApp();

export async function askForCamera(): Promise<{ granted: boolean }> {
  if (hasCameraApp()) return { granted: true };
  try {
    stream = await navigator.mediaDevices.getUserMedia({ video: { width: 1920, height: 1080 } });
  } catch (error) {
    // Only a refusal counts as one. After any other failure, such as no camera, no stream is set
    // here, and a file can still be chosen.
    if (error instanceof DOMException && error.name === 'NotAllowedError') return { granted: false };
  }
  return { granted: true };
}

/** A computer shows what its camera sees until a photo or video is taken; without a camera, a file is chosen instead. */
export async function openCamera(options: ImagePickerOptions): Promise<ImagePickerResult> {
  if (!stream) return launchCameraAsync(options);
  const seen = stream;
  // A stream serves one opening: its tracks end below, and the next opening needs a new one.
  stream = undefined;
  const taken = await take(seen, options);
  // Only now, as a photo is drawn from the running picture. This also ends the microphone, whose
  // tracks were added to the same stream.
  for (const track of seen.getTracks()) track.stop();
  return taken ? { canceled: false, assets: [taken] } : { canceled: true, assets: null };
}

type Taken = {
  uri: string;
  width: number;
  height: number;
  type: 'image' | 'video';
  mimeType: string;
  fileSize: number;
};

function take(seen: MediaStream, { mediaTypes, videoMaxDuration = 0 }: ImagePickerOptions) {
  const dialog = document.createElement('dialog');
  dialog.ariaLabel = 'Camera';
  dialog.style.cssText =
    'inset:0;width:100%;height:100%;max-width:none;max-height:none;border:0;padding:0 0 24px;box-sizing:border-box;background:#000';
  dialog.innerHTML = `
    <form method="dialog" style="display:flex;flex-direction:column;gap:16px;height:100%">
      <video autoplay muted playsinline style="flex:1;min-height:0;width:100%;object-fit:contain"></video>
      <div style="display:flex;justify-content:center;gap:12px">
        <button value="">Cancel</button><button value="photo" autofocus>Take photo</button>
        ${mediaTypes?.includes('videos') ? '<button value="video">Record video</button>' : ''}
      </div>
    </form>`;
  const [, photoButton, videoButton] = dialog.querySelectorAll('button');
  for (const button of dialog.querySelectorAll('button')) {
    button.style.cssText =
      'font:700 17px DMSans_700Bold;padding:14px 24px;border:0;border-radius:27px;color:#1C1411;background:#fff';
  }
  document.body.append(dialog);
  const video = dialog.querySelector('video') as HTMLVideoElement;
  video.srcObject = seen;
  dialog.showModal();
  const stop = onSystemBack(() => {
    dialog.close('');
    return true;
  });

  let film: Film | undefined;
  if (videoButton) {
    videoButton.onclick = async (event) => {
      // The second press isn't held back: the form closes the dialog with "video", which ends the
      // film.
      if (film) return;
      event.preventDefault();
      videoButton.disabled = true;
      const sound = await openMicrophone();
      // Sound has to join before the recorder starts. If the dialog was closed during the
      // question, nobody else would stop the microphone.
      for (const track of sound) dialog.open ? seen.addTrack(track) : track.stop();
      if (!dialog.open) return;
      film = startFilm(seen, videoMaxDuration, () => dialog.open && dialog.close('video'));
      photoButton?.remove();
      videoButton.disabled = false;
      videoButton.textContent = 'Stop';
      videoButton.focus();
    };
  }
  return new Promise<Taken | null>((resolve) => {
    dialog.onclose = async () => {
      stop();
      const { videoWidth: width, videoHeight: height } = video;
      // Before the first picture the width is 0, and a photo taken then counts as cancelled.
      const isPhoto = dialog.returnValue === 'photo' && width > 0;
      const file = isPhoto ? await still(video) : dialog.returnValue === 'video' && (await film?.end());
      dialog.remove();
      if (!file) return resolve(null);
      // A recorder may add codecs: "video/webm;codecs=vp8" becomes "video/webm".
      const [mimeType = ''] = file.type.split(';');
      const uri = URL.createObjectURL(file);
      resolve({ uri, width, height, type: isPhoto ? 'image' : 'video', mimeType, fileSize: file.size });
    };
  });
}

function still(video: HTMLVideoElement): Promise<Blob | null> {
  const canvas = Object.assign(document.createElement('canvas'), {
    width: video.videoWidth,
    height: video.videoHeight,
  });
  canvas.getContext('2d')?.drawImage(video, 0, 0);
  return new Promise((done) => canvas.toBlob(done, 'image/jpeg', 0.92));
}

/** Whoever refuses the microphone films without sound. */
async function openMicrophone(): Promise<MediaStreamTrack[]> {
  const sound = await navigator.mediaDevices.getUserMedia({ audio: true }).catch(() => null);
  return sound?.getTracks() ?? [];
}

/** Three minutes of it are as much as a chat takes. */
const BITS_A_SECOND = 2_500_000;

type Film = { end: () => Promise<Blob> };

function startFilm(seen: MediaStream, longestSeconds: number, onLongest: () => void): Film {
  // Phones play the first everywhere.
  const mimeType = ['video/mp4', 'video/webm'].find((type) => MediaRecorder.isTypeSupported(type));
  const recorder = new MediaRecorder(seen, { mimeType, videoBitsPerSecond: BITS_A_SECOND });
  const parts: Blob[] = [];
  // Its last data comes before the stop event, so the parts are complete when they are joined.
  const whole = new Promise<Blob>((done) => {
    recorder.ondataavailable = ({ data }) => parts.push(data);
    recorder.onstop = () => done(new Blob(parts, { type: recorder.mimeType }));
  });
  recorder.start();
  // For 180 seconds it waits 180,000 ms, about 56 MB of picture at this bit rate.
  const timer = setTimeout(onLongest, longestSeconds * 1000);
  return {
    end() {
      clearTimeout(timer);
      // It stops by itself when its tracks end, and stopping it again would throw.
      if (recorder.state !== 'inactive') recorder.stop();
      return whole;
    },
  };
}
