// One copy of each tool for each user, and the line over which tools talk to each other.
#pragma once

#include "platform/text/literals.h"

#include <QLocalServer>
#include <QLockFile>
#include <QPointer>

#include <functional>
#include <memory>

class QLocalSocket;

namespace desk {

inline const QString reminderTool = u"Reminder"_s;
inline const QString calendarTool = u"Calendar"_s;

enum class Message {
    Link = 1,       // to the calendar, which answers with its Path
    Path = 2,       // of the calendar's program
    Close = 4,      // to the calendar: minimize
    Closed = 8,     // to the reminder
    Unlink = 16,    // to the calendar: the reminder ends
    Front = 32,     // to either: show yourself
    ShowDay = 128,  // to the calendar, with a day number
    PickedDay = 256 // to the reminder, with a day number
};

// One end of a connection. It deletes itself when the other end has gone, so keep it in a QPointer.
class Line : public QObject {
public:
    Line(QLocalSocket* socket, QObject* parent);
    static Line* to(const QString& tool, QObject* parent); // nullptr = it does not run

    void send(Message message, const QString& value = {});
    std::function<void(Message, const QString& value)> received;

private:
    QLocalSocket* socket_;
};

class SingleCopy {
public:
    explicit SingleCopy(const QString& tool);

    // False = another copy runs, and has been asked to come to the front.
    [[nodiscard]] bool claim();
    void release(); // the next start is a first one again

    std::function<void(Line& from, Message, const QString& value)> received;

private:
    QString tool_;
    QLockFile lock_;
    QLocalServer server_;
};

} // namespace desk
