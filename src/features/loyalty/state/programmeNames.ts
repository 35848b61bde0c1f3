/** Names and texts of each shop's paid membership. Pemmi has none. */
import { BUILD_CONCEPT } from '@/config/build';
import type { PerConcept } from '@/config/settings';

interface ProgrammeNames {
  tagLine: string;
  /** The name in capitals. */
  name: string;
  fullName: string;
  urlName: string;
  loginText: string;
}

export const membershipProgrammeNames: PerConcept<ProgrammeNames> = {
  torvo: {
    tagLine: 'Open up a World of Privileges',
    name: 'VALORA',
    fullName: 'Torvo Valora',
    urlName: 'valora',
    loginText: 'Already a Torvo Valora member?',
  },
  auralis: {
    tagLine: 'Members get exclusive rewards',
    name: 'LUMEX',
    fullName: 'Auralis Lumex',
    urlName: 'lumex',
    loginText: 'Are you a Auralis Lumex member?',
  },
  nesterra: {
    tagLine: ' ',
    name: 'QUINTRA',
    fullName: 'Nesterra Quintra',
    urlName: 'quintra',
    loginText: 'Are you a Nesterra Quintra member?',
  },
  pemmi: { tagLine: ' ', name: '', fullName: '', urlName: '', loginText: '' },
};

const { name } = membershipProgrammeNames[BUILD_CONCEPT];
/** The programme's name with one capital, such as "Valora". Empty if the shop has no programme. */
export const programmeName = name.charAt(0) + name.slice(1).toLowerCase();
