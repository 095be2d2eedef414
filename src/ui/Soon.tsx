import { type ReactNode, useEffect, useState } from 'react';

type Draw = () => void;

const waiting = new Set<Draw>();

/** All that waits is drawn at once. */
function drawSoon(draw: Draw) {
  if (waiting.size === 0)
    setTimeout(() => {
      const all = [...waiting];
      waiting.clear();
      for (const draw of all) draw();
    });
  waiting.add(draw);
  return () => {
    waiting.delete(draw);
  };
}

/** For what nobody misses as a screen opens: it's drawn once the rest is there, so that a phone answers a touch sooner. */
export function Soon({ children }: { children: ReactNode }) {
  const [isTime, setIsTime] = useState(false);
  useEffect(() => drawSoon(() => setIsTime(true)), []);
  return isTime ? children : null;
}
