#pragma once

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/navigator.h"

/// The announcements that everybody reads, and how far the person has read: one list for all that shows it.
class Announcements : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(Announcements)
    /// Each an Announcement, newest first.
    Q_PROPERTY(QVariantList all READ all NOTIFY changed)
    /// The highest number that somebody has opened here. Higher ones are new.
    Q_PROPERTY(qint64 seenId READ seenId NOTIFY changed)
    /// The newest one while nobody has opened it here, else invalid.
    Q_PROPERTY(QVariant latestUnseen READ latestUnseen NOTIFY changed)
    /// A few of the others.
    Q_PROPERTY(QVariantList recent READ recent NOTIFY changed)
    /// The newest ones, as many as the service wants; three where there are more than that.
    Q_PROPERTY(QVariantList headlines READ headlines NOTIFY changed)
    /// There are so many that the headlines need a way to the rest.
    Q_PROPERTY(bool hasMore READ hasMore NOTIFY changed)

public:
    Announcements(AuthSession& session, Navigator& navigator, AppConfigProvider& config, Clock& clock,
                  Preferences& preferences);

    const QVariantList& all() const { return all_; }
    qint64 seenId() const { return preferences_.integer(seenKey).value_or(0); }
    QVariant latestUnseen() const;
    QVariantList recent() const;
    QVariantList headlines() const;
    bool hasMore() const;

    /// Never fails: what could not be loaded anew stays as it is.
    Task<> refresh();
    Q_INVOKABLE void markAnnouncementSeen(qint64 id);

    /// Among all of them; alone when the service has it no more.
    Q_INVOKABLE void openAnnouncementViewer(const QVariant& announcement);
    Q_INVOKABLE void openAnnouncementDetail() {
        navigator_.show("AnnouncementListPage", {{"announcements", all_}});
    }

signals:
    void changed();

private:
    /// The service may not want them shown.
    bool isShown() const;

    static inline const QString seenKey = QStringLiteral("home_v2_announcement_seen_id");

    AuthSession& session_;
    Navigator& navigator_;
    AppConfigProvider& config_;
    Clock& clock_;
    Preferences& preferences_;
    QVariantList all_;
};

void addAnnouncements(AppContext& context);
