/*
 * Brings the phone's microphone and camera in a room to what the call's store says the user wants.
 * Both followers read `micOn` or `cameraOn`, act on the local participant, and on failure set the
 * store back, so that it shows what is really sent. Tracks opened by `publish` are held in one set
 * from the moment they open, so that closing also reaches one that isn't published yet. `stands`
 * is asked again after slow steps, because the call may have ended meanwhile.
 */
import { type CreateLocalTracksOptions, type LocalTrack, Room, Track, VideoPresets } from 'livekit-client';
import { oneAtATime } from '@/core/oneAtATime';
import { diag, errorText, reportCall } from './diagnostics';
import { showToast, useCall } from './useCall';

export type OwnTracks = {
  /** Brings the microphone to what the user wants now. */
  followMic(): Promise<unknown>;
  followCamera(): Promise<unknown>;
  /**
   * Rejects when no camera facing the other way is found, and leaves `frontCamera` as it was.
   */
  flipCamera(): Promise<void>;
  /** Lets go of both. */
  close(): void;
};

/** `stands` says whether the call does. */
export function ownTracks(room: Room, stands: () => boolean): OwnTracks {
  const me = room.localParticipant;
  const opened = new Set<LocalTrack>();
  const cameraTrack = () => me.getTrackPublication(Track.Source.Camera)?.videoTrack;

  /**
   * A device takes its time to open, longer if the user is asked. Whoever has hung up or thought better of it by then
   * is neither heard nor seen.
   */
  async function publish(device: CreateLocalTracksOptions, isWanted: () => boolean) {
    for (const track of await me.createTracks(device)) {
      opened.add(track);
      try {
        if (stands() && isWanted()) await me.publishTrack(track);
        else close(track);
      } catch (error) {
        close(track);
        throw error;
      }
    }
  }

  function close(track: LocalTrack) {
    track.stop();
    opened.delete(track);
  }

  const micWanted = () => useCall.getState().micOn;
  const followMic = oneAtATime(async () => {
    const wanted = micWanted();
    const mic = me.getTrackPublication(Track.Source.Microphone);
    try {
      // Muting keeps the track published, so the device is opened for the first unmute only; later
      // ones reuse it.
      if (mic) await (wanted ? mic.unmute() : mic.mute());
      else if (wanted) await publish({ audio: true }, micWanted);
    } catch (error) {
      // The store may belong to the next call by now, so a late failure changes nothing there.
      if (!stands()) return false;
      diag(`mic publish failed: ${errorText(error)}`);
      reportCall(`microphone didn't start: ${errorText(error)}`);
      // A failed mute puts `micOn` back to true, and `speakAside` relies on that to notice that
      // the room still hears me.
      useCall.setState({ micOn: !wanted });
      if (wanted) showToast("Your microphone didn't start.");
    }
    return true;
  });

  const cameraWanted = () => useCall.getState().cameraOn;
  const followCamera = oneAtATime(async () => {
    const { cameraOn: wanted, frontCamera } = useCall.getState();
    const camera = cameraTrack();
    try {
      if (camera && !wanted) {
        // Once unpublished, the camera is no longer for `close` to stop; turning it on again opens
        // a new track.
        opened.delete(camera as LocalTrack);
        await me.unpublishTrack(camera as LocalTrack);
      } else if (!camera && wanted) {
        await publish({ video: { facingMode: frontCamera ? 'user' : 'environment' } }, cameraWanted);
      }
    } catch (error) {
      if (!stands()) return false;
      diag(`camera failed: ${errorText(error)}`);
      useCall.setState({ cameraOn: !wanted });
      if (wanted) showToast("Your camera didn't start.");
    }
    return true;
  });

  return {
    followMic,
    followCamera,
    async flipCamera() {
      const toFront = !useCall.getState().frontCamera;
      const camera = cameraTrack();
      if (camera) {
        const facingMode = toFront ? 'user' : 'environment';
        const deviceId = await cameraFor(toFront);
        diag(`flip to ${facingMode}: device ${deviceId ?? 'not found'}`);
        if (!deviceId) throw new Error(`no ${toFront ? 'front' : 'back'} camera found`);
        await camera.restartTrack({
          deviceId: { exact: deviceId },
          facingMode,
          resolution: VideoPresets.h720.resolution,
        });
        // The restart opened the device anew, after `close` may already have run, so it is stopped
        // here.
        if (!stands()) return camera.stop();
        diag(`flip done, camera now ${camera.mediaStreamTrack.getSettings().facingMode ?? '?'}`);
      }
      // With the camera off this is all that happens: `followCamera` reads it at the next opening.
      useCall.setState({ frontCamera: toFront });
    },
    close() {
      // A JavaScript set may lose the current entry while it is iterated.
      for (const track of opened) close(track);
    },
  };
}

type Camera = { deviceId: string; label: string; facing?: string };

/** A phone says where a camera faces; a browser has only its name. */
async function cameraFor(front: boolean): Promise<string | undefined> {
  // The device list is matched against 'front', while opening a camera takes 'user'.
  const facing = front ? 'front' : 'environment';
  const names = front ? /front/i : /back|rear/i;
  try {
    const cameras: Camera[] = await Room.getLocalDevices('videoinput', false);
    // A label such as 'Back Camera' matches only if no entry states its facing.
    const camera =
      cameras.find((one) => one.facing === facing) ?? cameras.find(({ label }) => names.test(label));
    return camera?.deviceId;
  } catch {
    return undefined;
  }
}
