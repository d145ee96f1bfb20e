#include "apps/vodevad/account_window/account_help.h"

namespace account_window {

const QStringView englishHelp = uR"(FINANCIAL CARD UNIT

The card holds the items of the readings of the digital and mechanical IN and OUT
counters: from the first item, which has the date and the initial state of the
counters, onward by the date of reading. Each date of reading makes a new item.

Between two neighbouring items the IN and OUT of the digital and of the mechanical
counters are calculated. This gives the gain or loss of the machine in the period
between the dates of these two items.

The totals between the item of the initial state and the last item, which is the
last reading of the counters, are obtained with the sum command. They show what
the machine has earned or lost since the beginning: the gain or loss of the
account at the time of viewing.

How it works:

To enter a reading add a new item to the account and enter the date of reading.
Then enter the IN and OUT of the digital counters, the IN and OUT of the mechanical
counters, the code of the person who read them and a description of the reading
(in person, through an intermediary, by a digital device, over the Internet and
the like). When the readings are entered, calculate the account. Start-up operations:
      ( Calculation )
updates the gain or loss of every reading in the account.

Registration data item is performed where the line is left-right deploy your field of
field entries in each field with the [Enter] to activate the registration field, enter
the data and the [Enter] to confirm entry.

The field < DATE OF READING ALL COUNTER >:
Black figures show that the digital and mechanical counters are identical, a red
figures indicate that the digital and mechanical counters are not the same. White
figures on red background indicate that it is a loss made in this period.

Operation ( Account ) provides for review and press cumulative balance.

View photos counter: when the screen photos counter IN-OUT,
button on the [Space] see the name of photography. If the image has a name with
last numbered 1-9, for example: 00123-20121124-1, this means that there are
More photos counter apparatus 00123 for the date 24.11.2012, and then press key
[Enter] See the following and press the [Backspace] see previous photo.)";

const QStringView serbianHelp = uR"(FINANSIJSKA KARTICA APARATA

Kartica sadrži stavke čitanja digitalnih i mehaničkih brojača IN i OUT: od prve
stavke, koja ima datum i početno stanje brojača, pa dalje po datumu čitanja. Svaki
datum čitanja pravi novu stavku.

Između dve susedne stavke izračunava se IN i OUT digitalnih i mehaničkih brojača.
Tako se dobija zarada ili gubitak aparata u periodu između datuma te dve stavke,
posebno za digitalne i posebno za mehaničke brojače.

Zbir između stavke početnog stanja i zadnje stavke, a to je zadnje čitanje brojača,
dobija se komandom za zbir. On pokazuje koliko je aparat zaradio ili izgubio od
početka rada do ovog momenta, odnosno zaradu ili gubitak računa u trenutku kada
se pregleda.

Kako se radi:

Čitanje se upisuje tako što se u račun doda nova stavka i upiše datum čitanja. Zatim
se upišu IN i OUT digitalnih brojača, IN i OUT mehaničkih brojača, šifra lica koje
je čitalo brojače i opis čitanja (lično, preko posrednika, digitalnim uređajem,
preko Interneta i slično). Kada su čitanja upisana, račun se preračunava.
Startovanjem operacije:
    ( Calculation )
ažurira se zarada ili gubitak svakog čitanja u računu.

Upis podataka u stavku vrši se Linijski gde se levo-desno pomerate iz polja
u polje stavke i u svakom polju sa [Enter] se aktivira upis u polje, upiše
se podatak i sa [Enter] se potvrdi upis.

Polje < DATE OF READING ALL COUNTER >
Crne cifre govore da su digitalni i mehanički brojači identični, a crvene
cifre upozoravaju da digitalni i mehanički brojači nisu isti. Bele cifre na
crvenoj pozadini upozoravaju da se radi o gubitku ostvarenom u tom periodu.

Operacija ( Account ) daje za pregled i za štampu zbirno stanje Računa.

Pregled fotografija brojača: kada je na ekranu fotografija brojača IN-OUT
sa tasterom [Space] vidi naziv fotografije. Ako fotografija ima naziv sa
zadnjim rednim brojem od 1 do 9 na primer: 00123-20121124-1, to znači da ima
više fotografija brojača aparata 00123 za datum 24.11.2012, pa tada tasterom
[Enter] vidi sledeću a tasterom [Backspace] vidi prethodnu fotografiju.)";

} // namespace account_window
