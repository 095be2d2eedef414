import { clampPan, fitScale, stepZoom, toggleZoom, zoomAround } from './photoZoom';

test('zooming in steps, by double tap and about a point', () => {
  const box = { w: 400, h: 800 };
  expect(fitScale({ w: 4000, h: 3000 }, box)).toBe(0.1);
  expect(fitScale({ w: 200, h: 100 }, box)).toBe(1);
  expect(fitScale({ w: 0, h: 100 }, box)).toBe(1);
  expect([stepZoom(0.1, 0.1, 1), stepZoom(0.125, 0.1, -1), stepZoom(7, 0.1, 1)]).toEqual([0.125, null, 8]);
  expect([toggleZoom(null, 0.1), toggleZoom(null, 1), toggleZoom(2, 1), toggleZoom(1.0000005, 1)]).toEqual([
    1,
    2,
    null,
    2,
  ]);
  expect(clampPan({ x: 500, y: 20 }, { w: 1000, h: 500 }, 1, box)).toEqual({ x: 300, y: 0 });
  expect(zoomAround({ x: 0, y: 0 }, 1, 2, { x: 100, y: 0 })).toEqual({ x: -100, y: 0 });
});
