#include "app/startup/end_request.h"

#include "app/core/quit_client.h"

#include <QObject>

#ifdef Q_OS_UNIX

#include <QSocketNotifier>

#include <csignal>
#include <fcntl.h>
#include <unistd.h>

void quitWhenAskedToEnd(QObject* owner) {
    // The request interrupts any thread anywhere, where next to nothing may be done: it writes one byte.
    static int ends[2];
    if (pipe2(ends, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    auto* const request = new QSocketNotifier(ends[0], QSocketNotifier::Read, owner);
    QObject::connect(request, &QSocketNotifier::activated, owner, [request] {
        request->setEnabled(false);
        quitClient();
    });
    struct sigaction action {};
    action.sa_handler = [](int) { [[maybe_unused]] const ssize_t written = write(ends[1], "", 1); };
    action.sa_flags = int(SA_RESETHAND) | SA_RESTART;
    sigaction(SIGTERM, &action, nullptr);
}

#else

// There the system closes the window.
void quitWhenAskedToEnd(QObject*) {}

#endif
