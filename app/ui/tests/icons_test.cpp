#include "app/ui/icons/icon_font.h"

#include <QDirIterator>
#include <QFile>
#include <QRegularExpression>
#include <gtest/gtest.h>

/// An icon whose name is wrong would only be missing on a screen that nobody looks at.
TEST(Icons, EveryNameInTheClientHasAnIcon) {
    // Icon { name: "x" }, iconName: isOpen ? "x" : "y", icon: "x", leadingIcon: "x"
    static const QRegularExpression use(
        R"(\bIcon\s*\{[^{}]*?\bname:([^;}\n]*)|\b(?:icon|iconName|leadingIcon):([^;}\n]*))");
    static const QRegularExpression literal(R"re("([a-z][a-z0-9_]*)")re");
    static const QRegularExpression comparison(R"re([!=]==?\s*"[^"]*")re");

    int count = 0;
    QDirIterator files(KIVORA_SOURCE "/app", {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        QFile file(files.next());
        ASSERT_TRUE(file.open(QIODevice::ReadOnly));
        const QString text = QString::fromUtf8(file.readAll());
        for (auto uses = use.globalMatch(text); uses.hasNext();) {
            const auto match = uses.next();
            QString value = match.captured(1) + match.captured(2);
            value.remove(comparison);
            for (auto names = literal.globalMatch(value); names.hasNext(); ++count) {
                const QString name = names.next().captured(1);
                EXPECT_TRUE(IconFont::has(name, false) || IconFont::has(name, true))
                    << file.fileName().toStdString() << ": " << name.toStdString();
            }
        }
    }
    EXPECT_GT(count, 10);
    EXPECT_FALSE(IconFont::has("no_such_icon", false));
}
