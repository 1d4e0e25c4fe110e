#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/loading.h"
#include "platform/text/json.h"

/// The code with which friends register, who has done so, and who has brought the most. Owned by its view.
class InvitePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    /// Empty when the service has given none.
    Q_PROPERTY(QString code READ code NOTIFY changed)
    Q_PROPERTY(QString downloadAddress READ downloadAddress NOTIFY changed)
    /// Each with "name" and "detail".
    Q_PROPERTY(QVariantList invited READ invited NOTIFY changed)
    Q_PROPERTY(QVariantList leaderboard READ leaderboard NOTIFY changed)

public:
    Loading* loading() { return &loading_; }
    QString code() const { return textAt(info_, "promotion_code"); }
    QString downloadAddress() const;
    QVariantList invited() const;
    QVariantList leaderboard() const;

    Q_INVOKABLE void load();
    Q_INVOKABLE void copyText(const QString& text, const QString& said);

signals:
    void changed();

private:
    void opened() override { load(); }
    Task<Json> fetchPromotionInfo();

    Loading loading_;
    Json info_;
};
