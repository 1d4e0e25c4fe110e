#pragma once

#include "app/social/couple/couple_space_page.h"

/// Somebody would like to be a couple, or to be one again.
struct CoupleRequest {
    Q_GADGET
    QML_VALUE_TYPE(coupleRequest)
    Q_PROPERTY(qint64 id MEMBER id CONSTANT)
    Q_PROPERTY(CouplePerson requester MEMBER requester CONSTANT)
    Q_PROPERTY(QString message MEMBER message CONSTANT)

public:
    qint64 id = 0;
    CouplePerson requester;
    QString message;
};

/// What others have asked the person, and the answers. The page has one for either kind.
class CoupleRequests : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(CoupleSpacePage* page MEMBER page_ REQUIRED)
    Q_PROPERTY(bool isRestoring MEMBER isRestoring_ NOTIFY changed)
    Q_PROPERTY(QVariantList list READ list NOTIFY changed)
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    /// The one that was answered last; while busy, its answer is on its way.
    Q_PROPERTY(qint64 answered READ answered NOTIFY isBusyChanged)

public:
    const QVariantList& list() const { return list_; }
    const QString& errorText() const { return errorText_; }
    qint64 answered() const { return answered_; }

    Q_INVOKABLE void load() { loadRequests(); }
    Q_INVOKABLE void answer(qint64 id, bool isAccepted) { handle(id, isAccepted); }
    Task<> loadRequests();
    Task<> handle(qint64 id, bool isAccepted);

signals:
    void changed();

private:
    void opened() override;
    QString path() const;
    static bool namesDeletedAccount(const Json& requests);
    void take(const Json& requests);

    CoupleSpacePage* page_ = nullptr;
    bool isRestoring_ = false;
    QVariantList list_;
    QString errorText_;
    qint64 answered_ = 0;
};
