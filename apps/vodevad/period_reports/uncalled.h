// Operations of this folder that nothing calls.
#pragma once

namespace period_reports {

void RACUN_ALL_PERIOD_BILL(); // chooses the kind of the period, without its dates or its month

} // namespace period_reports
