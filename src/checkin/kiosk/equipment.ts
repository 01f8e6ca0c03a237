const draw = (shapes: string) =>
  `url("data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40" fill="#1C2A39" stroke="#1C2A39" stroke-width="2" stroke-linejoin="round">${shapes}</svg>`,
  )}")`

/** What falls behind the kiosk's content. */
export const equipment = {
  boxing: draw('<path d="M20 2v6M12 8h16v26a4 4 0 0 1-4 4h-8a4 4 0 0 1-4-4z"/>'),
  glove: draw('<path d="M12 26V14a9 9 0 0 1 18 0v12zM12 20c-6 0-7-8 0-8M13 30h16v6H13z"/>'),
  medicimball: draw(
    '<circle cx="20" cy="20" r="16"/><path d="M4 20h32M20 4c10 9 10 23 0 32" fill="none" stroke="#fff"/>',
  ),
  kettlebell: draw('<path d="M13 18 11 8h18l-2 10" fill="none" stroke-width="4"/><circle cx="20" cy="26" r="11"/>'),
  large_axel: draw('<path d="M2 20h36M7 11v18M11 7v26M29 7v26M33 11v18" stroke-width="4"/>'),
  protein: draw('<path d="M14 3h12v6H14zM10 11h20l-2 26H12z"/>'),
  roller: draw('<rect x="5" y="12" width="30" height="16" rx="8"/><circle cx="28" cy="20" r="4" fill="#fff"/>'),
  stabilize: draw('<path d="M6 24a14 14 0 0 1 28 0zM3 27h34v4H3z"/>'),
  swing: draw('<path d="M12 2v24M28 2v24" fill="none"/><path d="M8 26h24v5H8z"/>'),
}
