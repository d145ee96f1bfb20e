// The one way in which a program with windows starts.
//
//   int main(int argc, char** argv)
//   {
//       return application::run(argc, argv, {.icon = u"app_calendar"_s}, [](const QStringList& arguments) {
//           CalendarWindow window(arguments);
//           window.show();
//           return QApplication::exec(); // a program of modal forms runs them instead, and returns 0
//       });
//   }
#pragma once

#include <QStringList>

#include <functional>

namespace application {

struct Options {
    QString icon = {}; // of all windows: a name for windows::picture()
};

// Makes the QApplication, gives it the look and the boxes of the suite, and returns what `program` returns. The
// arguments are those after the program's name.
// - A termination signal or the end of the session closes the windows as the user would; one that refuses stays.
// - An exception from an event, a slot or a timer ends in a box, and the program lives on. One that leaves `program`
//   ends in a box too, and the answer is 1.
// - QApplication::exec() ends with the last window, unless the program turns that off.
int run(int& argc, char** argv, const Options& options,
        const std::function<int(const QStringList& arguments)>& program);

void useIcon(const QString& picture); // for a program whose icon depends on what it finds

} // namespace application
