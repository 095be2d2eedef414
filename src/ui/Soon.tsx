import { type ReactNode, useEffect, useState } from 'react';

/** For what is out of sight as a screen opens: it's drawn once the rest is there, so that a phone answers a touch sooner. */
export function Soon({ children }: { children: ReactNode }) {
  const [isTime, setIsTime] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsTime(true));
    return () => clearTimeout(timer);
  }, []);
  return isTime ? children : null;
}
