#pragma once

#include "app/ui/theme.h"

class ThemeProvider;

/// The colours of a chat: those of the theme or, beside a film, those of the dark theme whatever the client
/// looks like. Whoever shows a chat makes one and hands it down.
class ChatColours : public QObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT
    Q_PROPERTY(bool isAlwaysDark MEMBER isAlwaysDark_ NOTIFY changed)
    Q_PROPERTY(QColor text READ text NOTIFY changed)
    Q_PROPERTY(QColor quietText READ quietText NOTIFY changed)
    Q_PROPERTY(QColor accent READ accent NOTIFY changed)
    Q_PROPERTY(QColor onAccent READ onAccent NOTIFY changed)
    /// Behind what others say.
    Q_PROPERTY(QColor bubble READ bubble NOTIFY changed)
    /// Behind activities, times and fields.
    Q_PROPERTY(QColor tint READ tint NOTIFY changed)
    Q_PROPERTY(QColor outline READ outline NOTIFY changed)
    Q_PROPERTY(QColor background READ background NOTIFY changed)
    /// Of lists that open over the chat.
    Q_PROPERTY(QColor card READ card NOTIFY changed)

public:
    void classBegin() override;
    void componentComplete() override {}

    QColor text() const { return of(&Theme::onSurface, &ColourScheme::onSurface); }
    QColor quietText() const { return of(&Theme::onSurfaceVariant, &ColourScheme::onSurfaceVariant); }
    QColor accent() const { return of(&Theme::primary, &ColourScheme::primary); }
    QColor onAccent() const { return of(&Theme::onPrimary, &ColourScheme::onPrimary); }
    QColor bubble() const { return of(&Theme::surfaceContainerHigh, &ColourScheme::surfaceContainerHigh); }
    QColor tint() const;
    QColor outline() const { return of(&Theme::outlineVariant, &ColourScheme::outlineVariant); }
    QColor background() const { return of(&Theme::surface, &ColourScheme::surface); }
    QColor card() const { return of(&Theme::surfaceContainer, &ColourScheme::surfaceContainer); }

signals:
    void changed();

private:
    QColor of(QColor (Theme::*themed)() const, uint32_t ColourScheme::*dark) const;

    bool isAlwaysDark_ = false;
    const Theme* theme_ = nullptr;
    const ThemeProvider* provider_ = nullptr;
};
