const KEY = 'layout-direction';

// As on a phone, the direction changes only when the page is loaded again.
const startedRightToLeft = window.localStorage.getItem(KEY) === 'rtl';
document.documentElement.dir = startedRightToLeft ? 'rtl' : 'ltr';

export const layoutDirection = {
  isRightToLeft: (): boolean => startedRightToLeft,
  request: (rightToLeft: boolean): void => {
    window.localStorage.setItem(KEY, rightToLeft ? 'rtl' : 'ltr');
  },
};
