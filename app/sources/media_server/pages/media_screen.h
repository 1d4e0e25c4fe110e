#pragma once

#include "app/core/navigator.h"
#include "app/core/screen.h"
#include "app/sources/media_server/emby_provider.h"

/// Opens the page of a film, a series or an episode's series. Done when it is closed again.
Task<> openMediaItem(AppContext& context, Json item);
/// What "EmbyAccountDialog" opens with to change an account.
QVariantMap accountForm(const EmbyAccount& account);

/// What the screens of the media server share.
class MediaScreen : public Screen {
    Q_OBJECT
    QML_ANONYMOUS

public:
    /// Opens a MediaCard.
    Q_INVOKABLE void open(const QVariant& card);

    /// Opens the form of a saved account.
    Q_INVOKABLE void editAccount(const QString& id);

    /// Rooms are not part of the client's reduced form.
    bool canCreateRoom() const;

signals:
    void changed();

protected:
    EmbyProvider& provider() const { return app<EmbyProvider>(); }
    /// Somebody is back from a page that `open` has opened.
    virtual void returned() {}

private:
    Task<> openAndReturn(Json item);
};
