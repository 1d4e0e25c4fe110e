#include "app/ui/icons/icon_font.h"

#include <QDebug>
#include <QFontDatabase>
#include <QGlyphRun>
#include <QTextLayout>

namespace {

/// One font whose ligatures turn a name into its icon.
class IconSet {
public:
    explicit IconSet(const QString& file)
        : family_(QFontDatabase::applicationFontFamilies(QFontDatabase::addApplicationFont(file)).value(0)) {}

    const QString& family() const { return family_; }

    bool has(const QString& name) {
        const auto known = known_.constFind(name);
        return known != known_.cend() ? *known : *known_.insert(name, drawsOneGlyph(name));
    }

private:
    /// A name that the font does not know stays a row of letters.
    bool drawsOneGlyph(const QString& name) const {
        if (family_.isEmpty() || name.size() < 2)
            return false;
        QTextLayout layout(name, QFont(family_));
        layout.beginLayout();
        layout.createLine();
        layout.endLayout();
        const QList<QGlyphRun> runs = layout.glyphRuns();
        return runs.size() == 1 && runs.first().glyphIndexes().size() == 1;
    }

    QString family_;
    QHash<QString, bool> known_;
};

IconSet& iconSet(bool outlined) {
    static IconSet filledSet(QStringLiteral(":/kivora/icons/filled.ttf"));
    static IconSet outlinedSet(QStringLiteral(":/kivora/icons/outlined.ttf"));
    return outlined ? outlinedSet : filledSet;
}

} // namespace

bool IconFont::has(const QString& name, bool outlined) { return iconSet(outlined).has(name); }

QString IconFont::glyph(const QString& name, bool outlined) const {
    // Some icons are solid in the outlined set, because their outline has a name of its own.
    if (outlined)
        for (const QString& outline : {name + "_border", name + "_outline"})
            if (has(outline, true))
                return outline;
    if (name.isEmpty() || has(name, false) || has(name, true))
        return name;
    qWarning().noquote() << "There is no icon named" << name;
    return {};
}

QString IconFont::family(const QString& name, bool outlined) const {
    return iconSet(has(name, outlined) ? outlined : !outlined).family();
}
