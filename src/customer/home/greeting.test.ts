import { avatarInitial, greetingName } from './greeting';

test.each([
  ['Nadia-Store manager', 'nadia@devid.example', 'Nadia'],
  ['  Adam   Saleh ', 'adam@devid.example', 'Adam'],
  ['عبد الله الخطيب', '', 'عبد الله'],
  ['أبو خليل', '', 'أبو خليل'],
  ['عبد', '', 'عبد'],
  ['Wolfeschlegelsteinhausen', '', 'Wolfeschlegelstein...'],
  [' ', 'rima-y@devid.example', 'rima'],
  ['', '', 'Client'],
])('%j <%s> is greeted as %j', (name, email, greeting) => {
  expect(greetingName({ name, email })).toBe(greeting);
});

test.each([
  ['layla', 'x@devid.example', 'L'],
  [' ', 'rima@devid.example', 'R'],
  [undefined, undefined, 'C'],
])('the avatar of %j <%s> is called %j', (name, email, initial) => {
  expect(avatarInitial(name, email)).toBe(initial);
});
