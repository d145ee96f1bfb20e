#include "apps/package/exchange/received_service_lines.h"

#include "platform/text/blanks.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

namespace package {

using namespace database;
using tables::Access;
using tables::Row;

namespace {

QString contentOf(const Row& line)
{
    return line.date(DAT0_).toString(Qt::ISODate) + line.wholeText(FLAG_) + text::inOneLine(line.text(TEXT_));
}

} // namespace

ReceivedServiceLines::ReceivedServiceLines(const QString& dataFolder, tables::Table& books)
    : books_(books), endedBooks_(dataFolder, APXI), machines_(dataFolder, APS, Access::Reading),
      endedStays_(dataFolder, APSI, Access::Reading)
{
}

const tables::Result& ReceivedServiceLines::result() const
{
    return !machines_ ? machines_.result() : !endedStays_ ? endedStays_.result() : endedBooks_.result();
}

bool ReceivedServiceLines::isRegistered(const Row& line) const
{
    return machines_.orderBy(byCode).seek({line.text(ROBS_)}) != 0;
}

// Work on the day of the move belongs to the company that the line names.
QDate ReceivedServiceLines::endOfStay(const Row& line) const
{
    QDate end;
    const QDate work = line.date(DAT0_);
    endedStays_.forEach(endedStays_.orderBy(byCode).range({line.text(ROBS_)}), [&](const Row& stay) {
        const QDate last = stay.date(DATOTP_);
        const bool isThen =
            work.isValid()
            && (work < last || (work == last && line.text(VEZA_) == accounts::companyOfItems(stay.text(JMBR_))));
        if (isThen && (!end.isValid() || last < end))
            end = last;
        return true;
    });
    return end;
}

bool ReceivedServiceLines::add(tables::Batch& batch, Row line)
{
    const QString machine = line.text(ROBS_);
    auto there = there_.find(machine);
    if (there == there_.end()) {
        there = there_.insert(machine, {});
        books_.forEach(books_.orderBy(byCodeAndService).range({machine}), [&](const Row& each) {
            ++(*there)[contentOf(each)];
            return true;
        });
    }
    if (const auto same = there->find(contentOf(line)); same != there->end() && (*same)-- > 0)
        return false;

    const QDate end = endOfStay(line);
    line.set(TEXT_, text::inOneLine(line.text(TEXT_)));
    line.set(DAT3_, end);
    batch.append(books_, line);
    if (end.isValid()) {
        Row copy = endedBooks_.blank();
        std::ignore = copy.copyFrom(line); // it has no numbers
        batch.append(endedBooks_, copy);
    }
    return true;
}

} // namespace package
