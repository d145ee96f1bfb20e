#include "shared/accounts/reading/operation_types.h"

#include <algorithm>

namespace accounts {

const std::array<OperationType, 10> operationTypes = {{
    {u"PLAY", u"Counters after playing", u"Brojač posle igranja"},
    {u"ZERO", u"Put profits to zero", u"Stavi zaradu na nulu"},
    {u"INIT", u"Initial state counters (Start)", u"Početno stanje brojača (Start)"},
    {u"TEST", u"Counters after testing", u"Brojač posle testiranja"},
    {endOfWork, u"End of work company (send in History)", u"Završetak rada firme - Istorija"},
    {u"CMC ", u"Clear Memory counters", u"Nuliranje brojača"},
    {u"CMF ", u"Clear Memory counters for new Firm", u"Nuliranje brojača za novu Firmu"},
    {u"CMO ", u"Clear Memory counters for new Object", u"Nuliranje brojača za novi Objekat"},
    {u"CMH ", u"Clear Memory counters for new Hardware", u"Nuliranje brojača za novi Hardver"},
    {u"CMS ", u"Clear Memory counters for new Software", u"Nuliranje brojača za novi Softver"},
}};

namespace {

template <class View>
ReadingKind kindIn(View operation)
{
    const View trimmed = operation.trimmed();
    if (trimmed == QLatin1StringView("ZERO"))
        return ReadingKind::Zero;
    if (trimmed.startsWith(QLatin1StringView("INIT")))
        return ReadingKind::Start;
    if (trimmed.startsWith(QLatin1StringView("TEST")))
        return ReadingKind::Test;
    return operation.startsWith(QLatin1StringView("CM")) ? ReadingKind::ClearMemory : ReadingKind::Play;
}

} // namespace

ReadingKind kindOf(QStringView operation)
{
    return kindIn(operation);
}

ReadingKind kindOf(QLatin1StringView operation)
{
    return kindIn(operation);
}

size_t placeOfOperationType(QStringView kind)
{
    const auto same = std::ranges::find(operationTypes, kind.trimmed(),
                                        [](const OperationType& type) { return type.code.trimmed(); });
    return same == operationTypes.end() ? 0 : size_t(same - operationTypes.begin());
}

} // namespace accounts
