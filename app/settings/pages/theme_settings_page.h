#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

#include <QColor>
#include <QTime>

/// One of the seed colours to choose from, with the colour of a check mark that can be seen on it.
struct PaletteColour {
    Q_GADGET
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QColor colour MEMBER colour CONSTANT)
    Q_PROPERTY(QColor checkColour READ checkColour CONSTANT)

public:
    QString name;
    QColor colour;

    QColor checkColour() const;
};

/// What a small drawing of the client is painted with.
struct MockupColours {
    Q_GADGET
    QML_VALUE_TYPE(mockupColours)
    Q_PROPERTY(QColor surface MEMBER surface CONSTANT)
    Q_PROPERTY(QColor card MEMBER card CONSTANT)
    Q_PROPERTY(QColor accent MEMBER accent CONSTANT)
    Q_PROPERTY(QColor text MEMBER text CONSTANT)

public:
    QColor surface;
    QColor card;
    QColor accent;
    QColor text;
};

/// Where the person chooses how the client looks. It holds nothing: all of it is in ThemeProvider. Owned by
/// its view.
class ThemeSettingsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantList palette READ palette CONSTANT)
    /// The client as it looks by day and by night with the chosen colour.
    Q_PROPERTY(MockupColours lightMockup READ lightMockup NOTIFY changed)
    Q_PROPERTY(MockupColours darkMockup READ darkMockup NOTIFY changed)
    Q_PROPERTY(QString darkStart READ darkStart NOTIFY changed)
    Q_PROPERTY(QString darkEnd READ darkEnd NOTIFY changed)

public:
    void opened() override;

    static QVariantList palette();
    Q_INVOKABLE static int paletteColumns(double width);

    MockupColours lightMockup() const { return mockup(false); }
    MockupColours darkMockup() const { return mockup(true); }
    QString darkStart() const;
    QString darkEnd() const;

    Q_INVOKABLE void askForDarkStart() { pickDarkStart(); }
    Q_INVOKABLE void askForDarkEnd() { pickDarkEnd(); }
    Task<> pickDarkStart();
    Task<> pickDarkEnd();

signals:
    void changed();

private:
    MockupColours mockup(bool isDark) const;
};
