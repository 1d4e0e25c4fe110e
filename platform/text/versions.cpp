#include "platform/text/versions.h"

#include "platform/async/failure.h"
#include "platform/text/log.h"

#include <QRegularExpression>
#include <QStringList>

namespace {

/// "2-beta" and "v2" are 2.
qulonglong firstNumber(const QString& part) {
    static const QRegularExpression digits("[0-9]+");
    const QString number = digits.match(part).captured();
    bool isReadable = true;
    const qulonglong value = number.isEmpty() ? 0 : number.toULongLong(&isReadable);
    if (!isReadable)
        throw Failure(QStringLiteral("数字过长"));
    return value;
}

int order(qulonglong a, qulonglong b) { return a == b ? 0 : a < b ? -1 : 1; }

} // namespace

int compareVersions(const QString& a, const QString& b) {
    try {
        const QStringList partsOfA = a.section('+', 0, 0).split('.');
        const QStringList partsOfB = b.section('+', 0, 0).split('.');
        for (qsizetype index = 0; index < std::max(partsOfA.size(), partsOfB.size()); ++index)
            if (const int result =
                    order(firstNumber(partsOfA.value(index)), firstNumber(partsOfB.value(index))))
                return result;
        return order(firstNumber(a.section('+', 1)), firstNumber(b.section('+', 1)));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("版本号比较失败: %1 (v1: %2, v2: %3)").arg(failure.message(), a, b));
        return 0;
    }
}
