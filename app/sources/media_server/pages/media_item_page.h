#pragma once

#include "app/sources/media_server/pages/media_screen.h"

/// What the page of a film and that of a series have in common. It begins with what its opener knows.
class MediaItemPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("A film's or a series' page")
    Q_PROPERTY(QString itemId MEMBER itemId_)
    /// The saved account whose server has it.
    Q_PROPERTY(QString serverId MEMBER serverId_)
    Q_PROPERTY(QVariantMap item READ item WRITE setItem NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString overview READ overview NOTIFY changed)
    Q_PROPERTY(QString backdrop READ backdrop NOTIFY changed)
    /// The title as a picture; empty when there is none.
    Q_PROPERTY(QString logo READ logo NOTIFY changed)
    Q_PROPERTY(QVariantMap facts READ facts NOTIFY changed)
    Q_PROPERTY(QVariantList cast READ cast NOTIFY changed)
    Q_PROPERTY(bool isFavorite READ isFavorite NOTIFY changed)
    Q_PROPERTY(QVariantList similar READ similar NOTIFY similarChanged)

public:
    void opened() override;

    QVariantMap item() const { return jsonToVariant(item_).toMap(); }
    void setItem(const QVariantMap& item) { item_ = variantToJson(item); }
    bool isLoading() const { return isLoading_; }
    QString name() const { return textAt(item_, "Name"); }
    QString overview() const { return textAt(item_, "Overview"); }
    QString backdrop() const;
    QString logo() const;
    QVariantMap facts() const { return mediaFacts(item_); }
    QVariantList cast() const { return castOf(item_, provider().addresses()); }
    bool isFavorite() const { return isFavoriteItem(item_); }
    const QVariantList& similar() const { return similar_; }

    Q_INVOKABLE void retry();
    Q_INVOKABLE void switchFavorite() { toggleFavorite(); }
    Task<> toggleFavorite();

signals:
    void similarChanged();

protected:
    const QString& itemId() const { return itemId_; }
    const QString& serverId() const { return serverId_; }
    const Json& record() const { return item_; }
    /// What only this kind of page needs; it reports its own errors.
    virtual Task<> loadMore() = 0;

private:
    Task<> load();
    Task<> loadDetails();
    /// How far it was watched may have changed.
    Task<> refreshDetails();
    Task<> loadSimilar();
    void recordHistory();

    QString itemId_;
    QString serverId_;
    Json item_ = Json::object();
    QVariantList similar_;
    bool isLoading_ = true;
    bool isSettingFavorite_ = false;
};
