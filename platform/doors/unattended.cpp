/*
 * Keeps two levels of attendance, one for the code that runs now and one for the event handlers
 * inside it. Scopes change them and put the former ones back, so they must end in reverse order.
 */
#include "platform/doors/unattended.h"

#include "platform/doors/doors.h"

namespace {

Attendance current = Attendance::Person, inEvents = Attendance::Person;

}  // namespace

Attendance attendance() { return current; }

AttendanceScope::AttendanceScope(Attendance now) : former(current), formerInEvents(inEvents) {
    current = now;
    // Background leaves the handlers' level alone: inside such a step ofEvents() still gives
    // Person if that held outside. Nobody replaces both.
    if (now != Attendance::Background) inEvents = now;
}

AttendanceScope::~AttendanceScope() {
    current = former;
    inEvents = formerInEvents;
}

AttendanceScope AttendanceScope::ofEvents() { return AttendanceScope(inEvents); }

std::optional<QString> runUnattended(const QString& name, const std::function<void()>& step) {
    const AttendanceScope scope(Attendance::Background);
    try {
        step();
        return {};
    } catch (const std::exception& error) {
        const QString reason = QString::fromUtf8(error.what());
        writeLog(name + ": " + reason);
        return reason;
    }
}
