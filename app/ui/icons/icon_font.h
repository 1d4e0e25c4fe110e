#pragma once

#include <QHash>
#include <QObject>
#include <QQmlEngine>

/// Finds the glyphs of Material icons by name, in the filled and the outlined set. Icon draws them; no
/// screen needs this class. An icon that only one set has is taken from there.
class IconFont : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// The text that draws the icon in the font of family(); empty for a name that neither set has.
    Q_INVOKABLE QString glyph(const QString& name, bool outlined) const;
    Q_INVOKABLE QString family(const QString& name, bool outlined) const;

    static bool has(const QString& name, bool outlined);
};
