import { typedFields } from './typed-text';

it.each([
  ['<form><p class="ng-dirty"></p></form>', 1],
  ['<p class="ng-dirty"></p>', 0],
  ['<p class="mv-unsaved"></p>', 1],
  ['<form role="search"><p class="ng-dirty"></p></form>', 0],
  // A text in several languages: a control with a field for each.
  ['<form class="ng-pristine"><i class="ng-dirty"><p class="ng-dirty"></p></i></form>', 2],
  ['<form class="ng-pristine"><i class="ng-pristine"><p class="ng-dirty"></p></i></form>', 0],
  ['<form><i class="ng-pristine"><p class="mv-unsaved"></p></i></form>', 1],
  // A control with a form of its own.
  ['<i class="ng-pristine"><form><p class="ng-dirty"></p></form></i>', 1],
])('finds what would be lost: %s', (html, count) => {
  document.body.innerHTML = html;
  expect(typedFields()).toHaveLength(count);
});
