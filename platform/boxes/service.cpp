#include "platform/boxes/service.h"

#include <QtGlobal>

#include <utility>

namespace boxes {
namespace {

Service* current = nullptr;

} // namespace

Service& service()
{
    if (!current)
        qFatal("A box was to be shown, but no service for boxes is installed (boxes::UseService).");
    return *current;
}

UseService::UseService(Service& service) : before_(std::exchange(current, &service)) {}

UseService::~UseService()
{
    current = before_;
}

} // namespace boxes
