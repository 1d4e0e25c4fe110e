#include "app/ui/text/initial.h"

#include <QTextBoundaryFinder>

QString Initial::of(const QString& name) {
    const QString letters = name.trimmed();
    if (letters.isEmpty())
        return QStringLiteral("?");
    // An emoji may be several code points.
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, letters);
    return letters.left(finder.toNextBoundary()).toUpper();
}
