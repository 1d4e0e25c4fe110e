#pragma once

#include "app/core/screen.h"
#include "platform/text/json.h"

/// The code with which friends register, who has done so, and who has brought the most. Owned by its view.
class InvitePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    /// Empty when the service has given none.
    Q_PROPERTY(QString code READ code NOTIFY changed)
    Q_PROPERTY(QString downloadAddress READ downloadAddress NOTIFY changed)
    /// Each with "name" and "detail".
    Q_PROPERTY(QVariantList invited READ invited NOTIFY changed)
    Q_PROPERTY(QVariantList leaderboard READ leaderboard NOTIFY changed)

public:
    bool isLoading() const { return isLoading_; }
    const QString& errorText() const { return errorText_; }
    QString code() const { return textAt(info_, "promotion_code"); }
    QString downloadAddress() const;
    QVariantList invited() const;
    QVariantList leaderboard() const;

    Q_INVOKABLE void reload() { loadPromotionInfo(); }
    Q_INVOKABLE void copyText(const QString& text, const QString& said);

signals:
    void changed();

private:
    void opened() override { loadPromotionInfo(); }
    Task<> loadPromotionInfo();

    Json info_;
    QString errorText_;
    bool isLoading_ = true;
};
