const KEY = 'layout-direction';

// As on a phone, the page keeps the direction it was started with until it is loaded again.
const startedRightToLeft = window.localStorage.getItem(KEY) === 'rtl';
document.documentElement.dir = startedRightToLeft ? 'rtl' : 'ltr';

export const layoutDirection = {
  isRightToLeft: (): boolean => startedRightToLeft,
  request: (rightToLeft: boolean): void => {
    window.localStorage.setItem(KEY, rightToLeft ? 'rtl' : 'ltr');
  },
};
