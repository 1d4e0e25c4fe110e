#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// What the client is and how to reach its maker. Owned by its view; the contact sheet has one of its own.
class AboutPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString version READ version CONSTANT)
    Q_PROPERTY(QString webSiteHost READ webSiteHost CONSTANT)
    Q_PROPERTY(QString contactEmail READ contactEmail CONSTANT)
    Q_PROPERTY(QString rightsNotice READ rightsNotice CONSTANT)

public:
    static QString version();
    QString webSiteHost() const;
    QString contactEmail() const;
    QString rightsNotice() const;

    Q_INVOKABLE void openWebPage(const QString& path);
    Q_INVOKABLE void copyEmail();
    Q_INVOKABLE void writeEmail() { openMailProgram(); }

    /// Where no program takes the mail, the address is copied instead.
    Task<> openMailProgram();
};
