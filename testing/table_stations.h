// Stations that work in one folder at the same time and are killed at any moment, for the tests of the engine.
#pragma once

#include <QString>

#include <string>

namespace stations {

void makeFolder(const QString& folder); // tables with money in them, whose sum no station ever changes
[[noreturn]] void work(const QString& folder, unsigned seed); // stores, batches, appends, walks; ends with a message
                                                              // and code 1 when it sees something that must not be
[[noreturn]] void workWithoutPause(const QString& folder);    // one store after the other, for a quarter of a minute
std::string whatIsWrong(const QString& folder);               // empty = every row, every sum and every order is true

// Starts `program work FOLDER SEED` several times over and kills the stations one by one, `kills` times in all.
std::string killStations(const QString& program, const QString& folder, int kills, unsigned seed);

// One station on a disk in memory; the power goes at any file call, and of what nobody waited for any part is lost.
std::string cutPower(int cuts, unsigned seed);

} // namespace stations
