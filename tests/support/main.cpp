/*
 * Runs the GoogleTest programs, with crash stacks printed and one application alive throughout the
 * tests.
 */
#include "platform/crash_stack/crash_stack.h"

#include <QGuiApplication>
#include <gtest/gtest.h>

#include <clocale>
#ifdef Q_OS_UNIX
#include <unistd.h>
#endif

int main(int argc, char** argv) {
    printStackOnCrash();
#ifdef Q_OS_UNIX
    // As ./dev does for the client.
    if (geteuid() == 0)
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1");
#endif
    QGuiApplication application(argc, argv);
    // Must follow the application, whose constructor sets the locale from the environment.
    std::setlocale(LC_NUMERIC, "C");
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
