#include "samples/samples.h"

#include "platform/tables/batch.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <QDir>

#include <algorithm>
#include <random>
#include <stdexcept>
#include <vector>

namespace samples {

using namespace database;
using accounts::ItemValues;
using tables::Batch;
using tables::Row;
using tables::Table;

namespace {

const char16_t* const companyNames[] = {u"Zlatna Ruža", u"Dunav Zabava", u"Šumadija Igre", u"Ćuprija Plus",
                                        u"Đerdap Klub", u"Žitni Trg",    u"Morava Sreća",  u"Čarapić",
                                        u"Bela Vila",   u"Plavi Krug"};
const char16_t* const kinds[] = {u"d.o.o.", u"a.d.", u"s.z.r."};
const char16_t* const cities[] = {u"Beograd", u"Novi Sad", u"Niš",   u"Čačak",     u"Šabac",
                                  u"Užice",   u"Kraljevo", u"Vršac", u"Požarevac", u"Loznica"};
const char16_t* const streets[] = {u"Cara Dušana",    u"Lipova",     u"Školska",      u"Trg Pobede",
                                   u"Knez Mihailova", u"Železnička", u"Đure Jakšića", u"Obala Save"};
const char16_t* const halls[] = {u"Sala Kralj",  u"Sala Pik", u"Klub Četiri Asa",
                                 u"Sala Jezero", u"Klub Žar", u"Sala Most"};
const char16_t* const games[] = {u"Slatko Voće", u"Kralj Pik",      u"Zlatni Jelen", u"Noćna Ptica",
                                 u"Rulet Šest",  u"Srećna Sedmica", u"Vatreni Karo", u"Mesečeva Voda"};
const char16_t* const cabinets[] = {u"Slant 19", u"Upright 22", u"Rulet 6P", u"Bar Top"};
const char16_t* const jobs[] = {u"Zamena tastera START", u"Čišćenje primača novčanica", u"Zamena monitora 1",
                                u"Provera brojača",      u"Nova brava na vratima",      u"Podešavanje hoppera"};

// The standard distributions differ between compilers; the data must not.
class Dice {
public:
    explicit Dice(unsigned seed) : engine_(seed) {}

    int below(int limit) { return int(engine_() % unsigned(limit)); }
    int between(int from, int to) { return from + below(to - from + 1); }
    bool oneIn(int times) { return below(times) == 0; }
    template <size_t N>
    QString oneOf(const char16_t* const (&texts)[N])
    {
        return QString::fromUtf16(texts[below(N)]);
    }

private:
    std::mt19937 engine_;
};

struct Company {
    QString number, name;
};

struct Venue {
    const Company* company;
    QString code, name, city, address;
};

struct Machine {
    QString code, group, company;
    int ratio = 10;
    int weeklyPlay = 0;                   // typical electronic IN of a week
    int commission1 = 0, commission2 = 0; // percentages in hundredths
    ItemValues last;                      // grows from reading to reading
};

void must(const tables::Result& result)
{
    if (!result)
        throw std::runtime_error("sample data: " + result.detail().toStdString());
}

void must(bool fits)
{
    if (!fits)
        throw std::runtime_error("sample data: a number does not fit its field");
}

QString digits(int number, int width)
{
    return QString::number(number).rightJustified(width, u'0');
}

class Maker {
public:
    Maker(const QString& folder, const Size& size) : folder_(folder), size_(size), dice_(size.seed) {}

    void run()
    {
        must(XX__INIT(folder_));
        if (Table(folder_, APS).count() > 0)
            throw std::runtime_error("sample data only go into an empty database");
        makeCompanies();
        makeMachines();
        makeReadings();
    }

private:
    void makeCompanies()
    {
        Table companies(folder_, APFIR), venues(folder_, APOBJ);
        Batch batch(folder_);
        companies_.reserve(size_t(size_.companies));
        for (int i = 0; i < size_.companies; ++i) {
            const QString name = QString::fromUtf16(companyNames[size_t(i) % std::size(companyNames)]);
            companies_.push_back({digits(7'100'000 + 1371 * i, 8),
                                  name + (size_t(i) < std::size(companyNames) ? QString() : u' ' + QString::number(i))
                                      + u' ' + dice_.oneOf(kinds)});
            const Company& company = companies_.back();
            Row row = companies.blank();
            row.set(FMBR_, company.number);
            row.set(FPIB_, QString::number(100'200'300 + i));
            row.set(FNAME_, company.name);
            row.set(FCITY_, dice_.oneOf(cities));
            row.set(FADDR_, dice_.oneOf(streets) + u' ' + QString::number(dice_.between(1, 90)));
            batch.append(companies, row);
            for (int hall = 0; hall < size_.venues; ++hall)
                makeVenue(company, venues, batch);
        }
        must(batch.commit());
    }

    void makeVenue(const Company& company, Table& venues, Batch& batch)
    {
        venues_.push_back({&company, digits(int(venues_.size()) + 101, 4), dice_.oneOf(halls), dice_.oneOf(cities),
                           dice_.oneOf(streets) + u' ' + QString::number(dice_.between(1, 90))});
        const Venue& venue = venues_.back();
        Row row = venues.blank();
        row.set(FMBR_, company.number);
        row.set(FPIB_, venue.code);
        row.set(FNAME_, venue.name);
        row.set(FCITY_, venue.city);
        row.set(FADDR_, venue.address);
        batch.append(venues, row);
    }

    void makeMachines()
    {
        Table register_(folder_, APS), counters(folder_, APC), stock(folder_, APR), service(folder_, APX);
        Batch batch(folder_);
        const QDate start = size_.lastReading.addDays(-7 * size_.readings);
        for (int i = 1; i <= size_.machines; ++i) {
            const Venue& venue = venues_[size_t(i) % venues_.size()];
            Machine machine;
            machine.code = digits(i, 5);
            machine.group = digits(dice_.between(1, 4), 2);
            machine.company = venue.company->number;
            machine.ratio = dice_.oneIn(4) ? 100 : 10;
            machine.weeklyPlay = dice_.between(2'000, 40'000);
            machine.commission1 = dice_.oneIn(3) ? 1250 : 0;
            machine.commission2 = dice_.between(3, 6) * 1000;

            Row row = register_.blank();
            row.set(ROBS_, machine.code);
            row.set(ROBN_, dice_.oneOf(games));
            row.set(ROBK_, "Aparat " + QString::number(i));
            row.set(GRUP_, machine.group);
            row.set(TIP1_, dice_.oneOf(cabinets));
            row.set(SERBR1_, "K-" + digits(dice_.below(1'000'000), 6));
            row.set(TIP2_, "PC-" + QString::number(dice_.between(100, 400)));
            row.set(SERBR2_, "P-" + digits(dice_.below(1'000'000), 6));
            row.set(TIP3_, dice_.oneOf(games).left(15));
            row.set(SERBR3_, "V " + QString::number(dice_.between(1, 9)) + u'.' + QString::number(dice_.below(30)));
            row.set(FIRMA_, venue.company->name);
            row.set(JMBR_, venue.company->number);
            row.set(OBJEKAT_, venue.name);
            row.set(MESTO_, venue.city);
            row.set(ADRESA_, venue.address);
            row.set(OBJCODE_, venue.code);
            batch.append(register_, row);

            machine.last.counters[accounts::ElectronicInOut] = {qint64(dice_.below(900'000)) * 100, 0};
            machine.last.counters[accounts::MechanicalInOut] = {dice_.below(90'000), 0};
            Row card = counters.blank();
            card.set(ROBS_, machine.code);
            card.set(PLOMBAF_, "F-" + digits(dice_.below(100'000), 5));
            card.set(PLOMBAS_, "S-" + digits(dice_.below(100'000), 5));
            must(card.setWhole(ODNOS_, machine.ratio) && card.setWhole(DENOMIN_, 1)
                 && card.setHundredths(ULAZ1_, machine.last.counters[accounts::ElectronicInOut].in)
                 && card.setWhole(ULAZ2_, machine.last.counters[accounts::MechanicalInOut].in));
            batch.append(counters, card);

            Row stored = stock.blank();
            stored.set(ROBS_, machine.code);
            stored.set(STANJE_, u"U RADU");
            stored.set(DATNAB_, start.addDays(-dice_.below(900)));
            must(stored.setWhole(ZALI_, 1) && stored.setWhole(CENA_, dice_.between(1500, 9000)));
            batch.append(stock, stored);

            for (int job = dice_.below(4); job > 0; --job) {
                Row line = service.blank();
                line.set(ROBS_, machine.code);
                line.set(DAT0_, start.addDays(dice_.below(7 * size_.readings + 1)));
                line.set(TEXT_, dice_.oneOf(jobs));
                line.set(VEZA_, machine.company);
                batch.append(service, line);
            }
            machines_.push_back(std::move(machine));
        }
        must(batch.commit());
    }

    void makeReadings()
    {
        constexpr int mostInBatch = 50'000;
        Table items(folder_, APT);
        for (int reading = 0; reading < size_.readings;) {
            Batch batch(folder_);
            for (int rows = 0; rows < mostInBatch && reading < size_.readings; rows += size_.machines)
                readAll(reading++, items, batch);
            must(batch.commit());
        }
        must(items.close());
    }

    void readAll(int reading, Table& items, Batch& batch)
    {
        const QDate date = size_.lastReading.addDays(7 * (reading + 1 - size_.readings));
        for (Machine& machine : machines_) {
            const ItemValues next = play(machine, date, reading == 0);
            Row item = items.blank();
            item.set(ROBS_, machine.code);
            item.set(GRUP_, machine.group);
            item.set(DAT1_, date);
            item.set(SAT1_, next.time);
            item.set(LICE_, next.reader);
            item.set(OPIS_, next.kind);
            item.set(VEZA_, machine.company);
            must(item.setWhole(MESEC_, next.billingMonth) && item.setHundredths(PROC0_, next.commission1)
                 && item.setHundredths(PROC1_, next.commission2) && item.setHundredths(GAME_, next.game));
            for (size_t pair = 0; pair < accounts::counterPairs.size(); ++pair) {
                const accounts::CounterPair& fields = accounts::counterPairs[pair];
                must(item.setScaled(fields.in, next.counters[pair].in, fields.decimals)
                     && item.setScaled(fields.out, next.counters[pair].out, fields.decimals));
            }
            accounts::setResults(item, accounts::calculateItem(reading == 0 ? ItemValues() : machine.last, next));
            batch.append(items, item);
            machine.last = next;
        }
    }

    // A week in a hall: most of what goes in comes out again, and the mechanical counters follow at their ratio.
    ItemValues play(const Machine& machine, QDate date, bool isFirst)
    {
        using namespace accounts;
        ItemValues next = machine.last;
        next.reading = date;
        next.time = digits(dice_.between(8, 20), 2) + u':' + digits(dice_.below(60), 2);
        next.reader = digits(dice_.between(3, 6), 2);
        next.kind = isFirst ? u"INIT"_s : u"Play"_s;
        next.billingMonth = date.month();
        next.commission1 = machine.commission1;
        next.commission2 = machine.commission2;
        if (isFirst)
            return next;
        const qint64 steps = qint64(machine.weeklyPlay) * dice_.between(50, 150) / 100 / machine.ratio + 1;
        const qint64 paid = steps * dice_.between(55, 96) / 100;
        const qint64 hundredthsOfStep = machine.ratio * 100;
        static_assert(counterPairs.size() == 4, "a further pair counts here too");
        next.counters[MechanicalInOut].in += steps;
        next.counters[MechanicalInOut].out += paid;
        next.counters[ElectronicInOut].in += steps * hundredthsOfStep;
        next.counters[ElectronicInOut].out += paid * hundredthsOfStep;
        const qint64 rounds = steps * dice_.between(6, 12);
        next.counters[ElectronicBetWin].in += rounds * hundredthsOfStep;
        next.counters[ElectronicBetWin].out += (rounds - steps + paid) * hundredthsOfStep;
        next.counters[MechanicalBetWin].in += rounds;
        next.counters[MechanicalBetWin].out += rounds - steps + paid;
        next.game += rounds * 100;
        if (dice_.oneIn(60)) { // the electronic memory was cleared
            next.kind = u"CMC "_s;
            next.counters[ElectronicInOut] = next.counters[ElectronicBetWin] = {};
        }
        return next;
    }

    QString folder_;
    Size size_;
    Dice dice_;
    std::vector<Company> companies_;
    std::vector<Venue> venues_;
    std::vector<Machine> machines_;
};

} // namespace

void fill(const QString& folder, const Size& size)
{
    QDir().mkpath(folder);
    Maker(folder, size).run();
}

} // namespace samples
