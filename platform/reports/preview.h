// The windows in which a report is looked at. Both are modal.
#pragma once

#include "platform/reports/call.h"

namespace reports {

void showPreview(const Pages& pages, const Captions& captions); // paging, zoom, Print and PDF

// The same with the template's text beside it; the pages follow what is typed.
void showDesigner(const Draft& draft, const Captions& captions);

void reportNotPrinted(const QString& reason); // the box; none for an empty reason, which is the user's own "no"

} // namespace reports
