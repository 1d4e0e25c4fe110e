#pragma once

#include "app/admin/console/admin_request.h"
#include "app/core/screen.h"

/// What a sheet closes with whose request got no answer.
inline const QString perhapsSaved = QStringLiteral("perhaps");

/// The state of an EditorSheet that sends what was filled in. It is busy until the service has answered, and
/// only an accepted answer closes it. When a request got none, the sheet closes with perhapsSaved, however it
/// is left:
///
///     EditorSheet {
///         isBusy: editor.isSending
///         onAccepted: editor.save()
///         TitleEditor { id: editor; onSaved: sheet.route.close(true) }
///     }
class AdminEditor : public Screen {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(bool isSending READ isSending NOTIFY isSendingChanged)

public:
    bool isSending() const { return isSending_; }

signals:
    void isSendingChanged();
    void saved();

protected:
    /// As sendAdminRequest. Asks before it sends again what got no answer, where that would make another one.
    Task<Json> send(AdminRequest request);
    /// The same for what takes more than one request.
    Task<Json> sendAll(Task<Json> work);

private:
    void setSending(bool isSending) {
        isSending_ = isSending;
        emit isSendingChanged();
    }

    bool isSending_ = false;
    bool isUnanswered_ = false;
};
