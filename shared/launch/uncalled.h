// Operations of this folder that nothing calls.
#pragma once

#include "shared/launch/helper_programs.h"
#include "shared/session/session.h"

namespace launch {

// Starts the newer of two programs, or the older one where only that is there.
void STARTUJ_NOVI_STARI(const QString& newer, const QString& older, const QStringList& arguments = {});
void INIT_FINDFILE_KONTROLA(const HelperPresence& presence); // shows the list of all of them

// Starts a program that works for one venue; the last argument is the kind of its venue.
void STARTUJ_REFERAT(session::Session& session, const QString& program, const QStringList& arguments,
                     const QString& shownName = {}, bool beside = true);

void PRIKAZ_EXE(int on);                // name missing programs in a box: 1 on, 0 off
void DISABLE_MENI(int on);              // keep the menu entries of missing programs enabled: 1 on, 0 off
bool FINDFILE_(const QString& program); // the same answer as FINDFILE, from the disk as it is now

} // namespace launch
