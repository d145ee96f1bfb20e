// The main program from its start parameters to its end.
#pragma once

#include "apps/vodevad/main_window/main_window.h"

#include <QStringList>

#include <functional>

using MainWindow = std::function<main_window::Ended(session::Session&)>;

void runProgram(const QStringList& parameters, const MainWindow& mainWindow = main_window::C_GLAVNI_MENU);
