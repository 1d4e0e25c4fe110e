#include "platform/crash_stack/crash_stack.h"

#include <QGuiApplication>
#include <gtest/gtest.h>

#include <clocale>

int main(int argc, char** argv) {
    printStackOnCrash();
    QGuiApplication application(argc, argv);
    std::setlocale(LC_NUMERIC, "C");
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
