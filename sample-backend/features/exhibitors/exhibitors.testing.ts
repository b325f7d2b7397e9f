/** What a new exhibitor has to have, all empty. */
export const blankExhibitor = {
  ...{ description: {}, address: '', zipCode: '', city: {}, country: null, email: '', phone: '', website: '' },
  ...{ facebook: '', linkedin: '', twitter: '', xing: '', instagram: '', youtube: '' },
};
