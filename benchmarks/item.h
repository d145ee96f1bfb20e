// The account items that a benchmark writes and reads, and what both sides of it can do with them.
#pragma once

#include "platform/text/literals.h"
#include "shared/database/fields.h"

#include <QDate>
#include <QString>

#include <array>
#include <memory>
#include <vector>

struct Item {
    QString machine;
    QDate date;
    QString type;
    std::array<qint64, 10> counters; // in hundredths
};

inline constexpr std::array<tables::Field, 10> counterFields = {
    database::ULAZ1_, database::ULAZ1d_, database::IZLA1_, database::IZLA1d_, database::ZARA1_,
    database::ULAZ3_, database::ULAZ3d_, database::IZLA3_, database::IZLA3d_, database::ZARA3_};

// Readings arrive as in life: one round through all machines after the other.
inline Item itemNumber(int number)
{
    constexpr int machines = 20000;
    const int machine = int(qint64(number) * 7919 % machines);
    const int round = number / machines;
    Item item{QString::number(machine + 1).rightJustified(5, u'0'),
              QDate(2020, 1, 1).addDays(round * 7 + machine % 5),
              u"PLAY"_s,
              {}};
    for (int i = 0; i < 10; ++i)
        item.counters[size_t(i)] = qint64(machine) * 100000 + round * 1234567 + i * 100;
    return item;
}

// The same rows with the same promises: other stations may read and write meanwhile, a killed program leaves no half
// change, and the disk is waited for once, at the end of each piece of work.
class Items {
public:
    virtual ~Items() = default;

    virtual void buildIndex() = 0;
    virtual qint64 seek(const std::vector<Item>& wanted) = 0; // the sum of the record numbers found
    virtual void appendEach(const std::vector<Item>& items) = 0;
    virtual void appendTogether(const std::vector<Item>& items) = 0;
    virtual qint64 readAll() = 0; // a sum over all that was read
};

std::unique_ptr<Items> itemsInTable(const QString& folder);
std::unique_ptr<Items> itemsInSqlite(const QString& folder);
