import type { ConstellationDetail } from './constellationRecords';
import { namesApart, wholeNamesApart } from './format';
import type { Person } from './records';

/** What to call somebody before something is done to them: other members may have the same name. */

type Place = Pick<ConstellationDetail, 'members'>;
type Someone = Pick<Person, 'id' | 'displayName' | 'username'>;

const usersOf = ({ members }: Place) => members.map(({ user }) => user);

export const firstNameIn = (c: Place, person: Someone) => namesApart(usersOf(c))(person);
export const wholeNameIn = (c: Place, person: Someone) => wholeNamesApart(usersOf(c))(person);
