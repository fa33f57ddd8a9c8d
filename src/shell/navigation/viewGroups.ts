/** The roots of the phone navigation with the views that belong to them. */
export const NAV_ROOT_GROUPS = [
  { root: 'dashboard', views: ['dashboard', 'mobile-menu-home', 'help'] },
  {
    root: 'sermon',
    views: ['mobile-menu-sermon', 'sermon', 'sermon-db', 'sermon-analysis', 'sermon-idea-bank', 'series'],
  },
  { root: 'bible', views: ['mobile-menu-research', 'bible', 'bible-research', 'dictionary', 'original'] },
  { root: 'schedule', views: ['schedule'] },
  {
    root: 'library',
    views: [
      'mobile-menu-materials',
      'settings-data',
      'bible-versions',
      'bible-import',
      'library',
      'illustrations',
      'books',
      'image-studio',
      'ppt',
    ],
  },
] as const satisfies readonly { root: string; views: readonly string[] }[];

export type NavRoot = (typeof NAV_ROOT_GROUPS)[number]['root'];

export const navRootForView = (view: string): NavRoot | null =>
  NAV_ROOT_GROUPS.find(({ views }) => (views as readonly string[]).includes(view))?.root ?? null;
