/*
 * Gives the pages outside the app their common frame: the head, the styles, and the title as a
 * heading above the content. Plain strings are escaped by html, while pieces made with html go in
 * as they are.
 */
import type { Context } from 'hono';
import { html } from 'hono/html';

/**
 * Either a piece of HTML or a promise of one, since html can return both.
 */
type Html = ReturnType<typeof html>;

/** A page of something that lies outside the app. What is put in is escaped. */
export const page = (c: Context, title: string, content: Html, status: 200 | 404 = 200) =>
  c.html(
    html`<!doctype html>
      <html lang="en">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>${title}</title>
        <style>
          :root { color-scheme: light dark; }
          body { font: 17px/1.5 system-ui, sans-serif; max-width: 34em; margin: 8vh auto; padding: 0 20px; }
          h1 { font-size: 1.6em; }
          svg { width: 260px; background: #fff; border-radius: 16px; }
          li { margin: 1em 0; overflow-wrap: anywhere; }
          small { opacity: 0.75; }
        </style>
        <h1>${title}</h1>
        ${content}
      </html>`,
    status,
  );
