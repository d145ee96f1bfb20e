#include "shared/protocol/protocol.h"

#include "shared/settings/settings.h"

namespace protocol {

QString templateFor(Scope scope)
{
    const bool isSigned = settings::printProtocolForms.get();
    switch (scope) {
    case Scope::Venue: return isSigned ? u"Protocol_Unit_in_object.FR3"_s : u"Report_Unit_in_object.FR3"_s;
    case Scope::City: return isSigned ? u"Protocol_Unit_in_city.FR3"_s : u"Report_Unit_in_city.FR3"_s;
    case Scope::Company: return isSigned ? u"Protocol_Unit_in_company.FR3"_s : u"Report_Unit_in_company.FR3"_s;
    case Scope::AllCompanies: break;
    }
    return isSigned ? u"Protocol_Unit_in_company_list.FR3"_s : u"Report_Unit_in_company.FR3"_s;
}

bool show(const QString& templateName, const tables::Table& rows, const Place& place, const Heading& heading,
          const QString& period)
{
    return reports::run({.name = templateName,
                         .table = rows,
                         .values = {{u"naslov"_s, title.toString()},
                                    {u"cProtocolbroj"_s, heading.number},
                                    {u"cProtocolperiod"_s, heading.periodText()},
                                    {u"cPERIOD"_s, period},
                                    {u"issuer"_s, heading.issuer},
                                    {u"JMBR"_s, place.JMBR},
                                    {u"FIRMA"_s, place.FIRMA},
                                    {u"MESTO"_s, place.MESTO},
                                    {u"OBJEKAT"_s, place.OBJEKAT},
                                    {u"ADRESA"_s, place.ADRESA}}});
}

} // namespace protocol
