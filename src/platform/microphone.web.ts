/** A browser asks by itself when the microphone is opened. */
export const askForMicrophone = async (): Promise<boolean> => true;

export const hearsOutOfSight = true;
