import type { LinkPreview } from '@/core/records';

/** Nothing outside is asked: these few invented pages are all that links can show something of. */
const PAGES: Record<string, Omit<LinkPreview, 'url' | 'image'>> = {
  'https://trails.example/fern-gorge': {
    siteName: 'Quiet Trails',
    title: 'Fern Gorge loop, 9 km',
    description: 'An easy round through ferns and spray, with a bench exactly where you need one.',
  },
  'https://shore.example/anemones': {
    siteName: 'Shore Notes',
    title: 'Anemones, and who dares to live in them',
    description: 'A field guide with drawings, for people who kneel on rocks.',
  },
  'https://bakers.example/cinnamon': {
    siteName: 'Flour Everywhere',
    title: 'Cinnamon knots that don’t come undone',
    description: 'Fold, turn, twist, and don’t answer the door.',
  },
};

/** What the first known link of a text leads to. */
export function linkPreviewFor(body: string): LinkPreview | undefined {
  const url = body.match(/https:\/\/[^\s<>"]+/g)?.find((link) => Object.hasOwn(PAGES, link));
  const page = url && PAGES[url];
  return page ? { url, ...page, image: { width: 960, height: 500 } } : undefined;
}
