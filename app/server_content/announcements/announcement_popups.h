#pragma once

#include "app/core/auth_session.h"
#include "app/core/quiet_moments.h"
#include "app/core/screen.h"

/// The announcements that open by themselves at the start until the person has read them, one after the
/// other. Lives as long as the home page.
class AnnouncementPopups : public QObject {
    Q_OBJECT

public:
    explicit AnnouncementPopups(AppContext& context)
        : session_(context.get<AuthSession>())
        , moments_(context.get<QuietMoments>())
        , navigator_(context.get<Navigator>()) {}

    /// Never fails; what went wrong is in the log.
    Task<> showPopupAnnouncements();

private:
    Task<> showAll();

    AuthSession& session_;
    QuietMoments& moments_;
    Navigator& navigator_;
};

/// The day that stands in an ISO date and time, whatever its time zone; empty for any other text.
QString formatAnnouncementDay(const QString& dateText);

/// State and operations of one such sheet. Owned by its view.
class AnnouncementSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// As the service sent it.
    Q_PROPERTY(QVariantMap announcement MEMBER announcement_ NOTIFY changed)
    Q_PROPERTY(QString type READ type NOTIFY changed)
    Q_PROPERTY(QString iconName READ iconName NOTIFY changed)
    Q_PROPERTY(QString typeLabel READ typeLabel NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString day READ day NOTIFY changed)
    Q_PROPERTY(QString content READ content NOTIFY changed)
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY isBusyChanged)

public:
    QString type() const { return text("type"); }
    QString iconName() const;
    QString typeLabel() const;
    QString title() const { return text("title"); }
    QString day() const { return formatAnnouncementDay(text("created_at")); }
    QString content() const { return text("content"); }
    bool isBusy() const { return isBusy_; }

    Q_INVOKABLE void acknowledge() { markAnnouncementRead(); }
    /// The sheet is done in any case; one that could not be marked comes again at the next start.
    Task<> markAnnouncementRead();

signals:
    void changed();
    void isBusyChanged();
    void done();

private:
    QString text(const char* name) const { return announcement_.value(QLatin1String(name)).toString(); }

    QVariantMap announcement_;
    bool isBusy_ = false;
};
