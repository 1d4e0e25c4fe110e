#pragma once

#include "app/ui/theme.h"

/// The surfaces of cards, tiles and chips, and which of them suits a light or a dark page.
class Tones : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    /// Cards, rows of grouped lists, pressable cards.
    Q_PROPERTY(QColor card READ card NOTIFY changed)
    /// Segments that are not chosen; cards on a dark page.
    Q_PROPERTY(QColor strongCard READ strongCard NOTIFY changed)
    /// Tags, placeholders, the square behind an icon.
    Q_PROPERTY(QColor chip READ chip NOTIFY changed)
    /// A card that stands out from the page in both brightnesses.
    Q_PROPERTY(QColor surfaceToneForBrightness READ surfaceToneForBrightness NOTIFY changed)
    /// A card that melts into a dark page.
    Q_PROPERTY(QColor lightSurfaceTone READ lightSurfaceTone NOTIFY changed)
    /// What the service announces, in every theme.
    Q_PROPERTY(QColor announcement READ announcement CONSTANT)
    /// What nobody can put off, as a text too: darker on a light page, to be read.
    Q_PROPERTY(QColor urgent READ urgent NOTIFY changed)
    /// What belongs to two people who are a couple, in every theme. White stands on it.
    Q_PROPERTY(QColor couple READ couple CONSTANT)

public:
    explicit Tones(const Theme& theme)
        : theme_(theme) {
        connect(&theme, &Theme::coloursChanged, this, &Tones::changed);
    }
    static Tones* create(QQmlEngine* engine, QJSEngine*) {
        return new Tones(AppContext::of(*engine).get<Theme>());
    }

    QColor card() const { return theme_.surfaceContainerLow(); }
    QColor strongCard() const { return theme_.surfaceContainerHigh(); }
    QColor chip() const { return theme_.surfaceContainerHighest(); }
    QColor surfaceToneForBrightness() const { return theme_.isDark() ? strongCard() : card(); }
    QColor lightSurfaceTone() const { return theme_.isDark() ? theme_.surface() : card(); }
    static QColor announcement() { return QColor(0x21, 0x96, 0xF3); }
    QColor urgent() const { return theme_.isDark() ? QColor(0xF5, 0x7C, 0x00) : QColor(0xA0, 0x3E, 0x00); }
    static QColor couple() { return QColor(0xE0, 0x53, 0x8A); }

signals:
    void changed();

private:
    const Theme& theme_;
};
